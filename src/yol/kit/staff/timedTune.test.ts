import { expect, test } from 'vitest'
import { beatMsOf, buildTimedTargets, levelBpm, timedLength } from './timedTune'

const timesOf = (...tune: Parameters<typeof buildTimedTargets>[0]) =>
  buildTimedTargets(tune, 1000).map(({ ms, beats }) => [ms, beats])

test('every note lasts one beat or two, and a long silence is cut', () => {
  expect(timesOf(1, { d: 3, len: 2 }, 5)).toEqual([
    [0, 1],
    [1000, 2],
    [3000, 1],
  ])
  expect(timesOf({ d: 3, len: 4 }, 5)[1]).toEqual([2000, 1])
  expect(timesOf({ d: 1, len: 1, gap: 0 }, { d: 2, len: 1, gap: 5 })[1]).toEqual([3000, 1])
  expect(timedLength(buildTimedTargets([1, { d: 3, len: 2 }, 5], 1000), 1000)).toBe(4000)
  expect(timedLength([], 1000)).toBe(0)
})

test.each([
  [undefined, 80, 70, 857],
  [undefined, 60, 60, 1000],
  [90, 60, 90, 667],
])('a level of %s bpm in a pack of %i is played at %i', (bpm, packBpm, played, beatMs) => {
  expect(levelBpm(bpm, packBpm)).toBe(played)
  expect(beatMsOf(played)).toBe(beatMs)
})
