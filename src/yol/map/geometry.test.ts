/*
 * Pins the positions, path data and colours that the map is drawn from.
 */
import { expect, test } from 'vitest'
import { MAP_TERMS, wayPath, weekColorDegree, weekX } from './geometry'

test('the path swings to both sides, the same way every term', () => {
  const [first, second] = MAP_TERMS.map((weeks) => weeks.map(weekX))
  expect(first).toEqual([50, 61, 72, 61, 50, 39, 28, 39])
  expect(second).toEqual(first)
  // Week 10 is in row 1, so its border is 2 × 120 = 240, with 60 either side.
  expect(wayPath(10)).toBe('M61 180C61 240 72 240 72 300')
})

test('the colours of the degrees repeat along the path', () => {
  expect([7, 8, 14, 15, 16].map(weekColorDegree)).toEqual([7, 1, 7, 1, 2])
})
