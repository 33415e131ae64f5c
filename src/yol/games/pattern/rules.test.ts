import { expect, test } from 'vitest'
import { bassLoop, checkPatternDesign, wrongGaps } from './rules'

const carpet = {
  kind: 'pattern' as const,
  task: 'fill' as const,
  degrees: [1, 3],
  cols: 4,
  rows: 1,
  cell: [1, 3],
  gaps: [1, 2],
}

test.each([
  [[3, 1], []],
  [[3, 3], [1]],
  [[undefined, 3], [1]],
])('the gaps filled with %j are wrong at %j', (fills, wrong) => {
  expect(wrongGaps(carpet, fills)).toEqual(wrong)
})

test.each([
  [{ noRepeat: true as const }, [1, 3, 1], 'hintRepeat'],
  [{ noRepeat: true as const }, [1, 3, 5], undefined],
  [{ startOn: 5, noRepeat: true as const }, [1, 1], 'hintStart'],
  [{ startOn: 5 }, [undefined, 3], undefined],
])('%j lets %j: %s', (rules, cell, hint) => {
  expect(checkPatternDesign(rules, cell)).toBe(hint)
})

test('the bass lasts as long as the melody', () => {
  const melody = (length: number) => [{ d: 1, len: length }]
  expect(bassLoop([1, 5], melody(8), 2).map(({ d }) => d)).toEqual([1, 5, 1, 5])
  expect(bassLoop([1, 5], melody(6), 4)).toEqual([
    { d: 1, len: 4 },
    { d: 5, len: 2 },
  ])
})
