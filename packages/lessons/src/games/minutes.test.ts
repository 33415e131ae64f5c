/*
 * Pins the playing time of several kinds of game, with and without levels.
 */
import { expect, test } from 'vitest'
import { type GameSpec, gameMinutes } from '.'

test.each([
  ['mode', 3, 4.9],
  ['nest', 3, 5.5],
  ['ending', undefined, 2],
  ['chat', undefined, 1.8],
  ['proof', 3, 5.9],
  ['swap', 2, 6.5],
  ['map', undefined, 2.5],
  ['sightread', 1, 2.3],
  ['echo', undefined, 1.3],
])('a %s game of %s levels takes %s minutes', (kind, levels, minutes) => {
  // Empty levels are enough, as only their number counts: three of mode give 2.5 + 2 × 1.2 = 4.9.
  const game = { kind, levels: levels && Array(levels).fill({}) } as GameSpec
  expect(gameMinutes(game)).toBe(minutes)
})
