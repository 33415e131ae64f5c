import { expect, test } from 'vitest'
import { keepCorrect, liveTraceSlot } from './rules'

const none = undefined
test.each([
  [-1, 0, [none, none], none],
  [0, 100, [none, none], 0],
  [1, 100, [none, none], 0],
  [1, 280, [none, none], 0],
  [1, 281, [none, none], 1],
  [1, 100, [3, none], 1],
])('note %i, %i ms after it began, over %j: place %s', (note, sinceMs, row, place) => {
  expect(liveTraceSlot(note, sinceMs, row)).toBe(place)
})

test('a home written for the upper one is wrong', () => {
  expect(keepCorrect([8, 3, 5], [1, 3, none])).toEqual([none, 3, none])
})
