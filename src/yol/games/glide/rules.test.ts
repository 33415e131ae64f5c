/*
 * Tables for the three pure steps of a glide: the finger's place becomes a stone, a jump becomes
 * the stones passed, and the played list becomes a verdict.
 */
import { expect, test } from 'vitest'
import { bandsBetween, type GlideTask, glideBand, judgeGlide } from './rules'

// From stone 0, 0.21 * 5 = 1.05 is short of the 1.2 needed to move on, while 0.24 reaches it.
// Going back from stone 1 takes 0.8 or less.
test.each([
  [undefined, 0.21, 1],
  [0, 0.21, 0],
  [0, 0.24, 1],
  [1, 0.19, 1],
  [1, 0.15, 0],
  [0, 0.99, 4],
  [3, 1, 4],
])('after stone %s the finger at %s is on stone %i of five', (previous, x, band) => {
  expect(glideBand(previous, x, 5)).toBe(band)
})

test('a jump passes all stones between', () => {
  // The stone that was left is not repeated, the one reached is included.
  expect(bandsBetween(4, 1)).toEqual([3, 2, 1])
  expect(bandsBetween(2, 2)).toEqual([])
  expect(bandsBetween(undefined, 3)).toEqual([3])
})

test.each<[GlideTask, number[], number[], string | undefined]>([
  ['up', [1, 2, 3, 4, 5], [1, 2, 2, 3, 4, 5], undefined],
  ['up', [1, 2, 3, 4, 5], [], 'none'],
  ['up', [1, 2, 3, 4, 5], [2, 3, 4, 5], 'start'],
  ['up', [1, 2, 3, 4, 5], [1, 2, 4, 5], 'skipped'],
  ['up', [1, 2, 3, 4, 5], [1, 2, 3, 4], 'short'],
  ['up', [1, 2, 3], [1, 2, 3, 4], 'long'],
  ['upDown', [1, 2, 3, 2, 1], [1, 2, 1], 'shape'],
  ['skip', [1, 3, 5], [1, 2, 3, 4, 5], 'steps'],
  ['skip', [1, 3, 5], [1, 3, 5], undefined],
])('%s along %j: %j is "%s"', (task, route, played, problem) => {
  expect(judgeGlide(played, route, [1, 2, 3, 4, 5], task)).toBe(problem)
})
