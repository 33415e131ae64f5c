import { expect, test } from 'vitest'
import { gradeFreezeTaps, isFreezePassed } from './rules'

test.each([
  ['a tapped rest', [10, 480, 1050], ['ok', 'ok', 'oops', 'miss'], 2 / 3, 0],
  ['the last beat a little early', [10, 480, 1400], ['ok', 'ok', 'quiet', 'ok'], 1, 1],
  ['a touch between two beats', [750], ['miss', 'miss', 'quiet', 'miss'], 0, 1],
])('grades %s', (_, taps, cells, tapShare, restShare) => {
  const grade = gradeFreezeTaps([1, 1, 0, 1], taps, 500, 220)
  expect(grade).toEqual({ cells, tapShare, restShare })
})

test('both beats and rests have to be good enough', () => {
  expect(isFreezePassed({ cells: [], tapShare: 1, restShare: 0.75 }, 0.75)).toBe(true)
  expect(isFreezePassed({ cells: [], tapShare: 1, restShare: 0.5 }, 0.75)).toBe(false)
})
