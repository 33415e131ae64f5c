import { expect, test } from 'vitest'
import { mapLabelHint, matchChangeTaps } from './rules'

test.each([
  ['just early enough', [2700], 0, 0],
  ['too early', [2699], 1, 1],
  ['at the last moment', [3900], 0, 0],
  ['twice at one change', [3000, 3100], 0, 1],
  ['never', [], 1, 0],
])('a change at 3 s that is tapped %s', (_, taps, missed, extras) => {
  expect(matchChangeTaps(taps, [3000], 900)).toEqual({ missed, extras })
})

test('the same music has to have the same letter before other music has another', () => {
  const blocks = ['a', 'b', 'a', 'c'].map((id, index) => ({ id, start: index, end: index + 1 }))
  expect(mapLabelHint(blocks, ['C', 'A', 'C', 'B'])).toBeUndefined()
  expect(mapLabelHint(blocks, ['A', 'B', 'B', 'B'])).toBe('hintSame')
  expect(mapLabelHint(blocks, ['A', 'B', 'A', 'B'])).toBe('hintDiff')
})
