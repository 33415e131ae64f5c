import { expect, test } from 'vitest'
import { rainLanes, rainTargets } from './rules'

test('rests take their time, and every stone falls in the lane of its colour', () => {
  const targets = rainTargets([1, { d: 3, len: 4 }, 0, 8, 3], 0.25)
  expect(targets.map(({ ms, d }) => [ms, d])).toEqual([
    [0, 1],
    [500, 3],
    [2000, 8],
    [2500, 3],
  ])
  expect(rainLanes(targets)).toEqual([1, 3, 8])
})
