import { levelRows } from '@tuvo/theory'
import { expect, it, test } from 'vitest'
import { checkStop, floorsOfRows, floorsPassed, liftMoveMs, planHouse } from './rules'

test('each note of the level is a floor, the upper home the highest', () => {
  expect(floorsOfRows(levelRows('ravelo', 'major'))).toEqual([1, 2, 3, 4, 5, 6, 7, 8])
  expect(floorsOfRows(levelRows('kutu', 'major'))).toEqual([1, 3, 5])
})

it.each([
  [1, 5, [3, 5]],
  [8, 3, [5, 3]],
  [5, 5, [5]],
])('rides from %i to %i past %j', (from, to, path) =>
  expect(floorsPassed(from, to, [1, 3, 5, 8])).toEqual(path),
)

it.each([
  [[5], [5], 'done'],
  [[5], [3], 'higher'],
  [[8, 5], [8], 'ok'],
  [[8, 5], [8, 6], 'lower'],
  [[8, 5], [8, 5], 'done'],
  [[], [1], 'higher'],
])('on the route %j the stops %j are %s', (route, stops, verdict) =>
  expect(checkStop(route, stops)).toBe(verdict),
)

test('the lift takes its time for many floors, and the house grows with them', () => {
  expect([1, 2, 5, 9].map(liftMoveMs)).toEqual([260, 260, 550, 900])
  const { floors, wallHeight, posts } = planHouse(8)
  expect([floors[7]!.z, wallHeight, posts]).toEqual([406, 448, [256, 364, 445]])
})
