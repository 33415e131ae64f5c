import { expect, test } from 'vitest'
import { countinWindowMs, scoreCountin } from './rules'

const beats = (...at: number[]) => at.map((beat) => beat * 750)

test.each([
  ['no tap at all', [], 'none'],
  ['a tap into the count', [-400, ...beats(0, 1, 2, 3)], 'early'],
  ['one missed', beats(1, 2, 3), 'late'],
  ['a tap after the last beat', beats(0, 1, 2, 3, 4), 'overrun'],
  ['an end too soon', beats(0, 1, 2), 'short'],
  ['holes in the middle', beats(0, 3), 'wobbly'],
  ['three of four with the last', beats(0, 2, 3), undefined],
])('%s', (_, taps, problem) => {
  expect(scoreCountin(taps, 4, 750, countinWindowMs(750)).problem).toBe(problem)
})

test('fast beats leave less room around them', () => {
  expect([750, 429].map(countinWindowMs)).toEqual([220, 193])
})
