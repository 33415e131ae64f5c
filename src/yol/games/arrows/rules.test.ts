import { expect, test } from 'vitest'
import { buildDeck, checkReadTap, firstDifferentArrow, pickOptions, tuneHash } from './rules'

test('a tune has a seed of its own, in exact 32 bits', () => {
  expect(tuneHash([1, 3])).toBe(16595)
  expect(tuneHash([8, 8, 8, 8, 8, 8, 8, 8])).toBeLessThan(2 ** 32)
  expect(Number.isInteger(tuneHash([8, 8, 8, 8, 8, 8, 8, 8]))).toBe(true)
})

test('a level is dealt alike each time, and the deck never shows the answer', () => {
  const build = { mode: 'build' as const, degrees: [1, 2, 3, 4, 5], tune: [1, 2, 3, 3, 5] }
  const deck = buildDeck(build)
  expect(deck).toEqual(buildDeck(build))
  expect(deck).not.toEqual(['up', 'up', 'same', 'bigUp'])
  expect([...deck].sort()).toEqual(['bigUp', 'same', 'up', 'up'])
  const pick = {
    mode: 'pick' as const,
    degrees: [1, 3, 5],
    tune: [1, 3, 5],
    wrong: [['up', 'down'] as const, ['down', 'up'] as const].map((row) => [...row]),
  }
  expect(pickOptions(pick)).toEqual(pickOptions(pick))
  expect(firstDifferentArrow(['up', 'down'], ['up', 'up'])).toBe(1)
})

test.each([
  ['bigUp', 1, 5, undefined],
  ['bigUp', 1, 3, 'big'],
  ['bigUp', 3, 3, 'higher'],
  ['up', 1, 5, 'small'],
  ['up', 3, 1, 'higher'],
  ['down', 5, 1, 'small'],
  ['bigDown', 1, 5, 'lower'],
  ['same', 3, 5, 'same'],
  // A pad that the level doesn't use counts by its number.
  ['up', 1, 2, undefined],
] as const)('%s from %i to %i: %s', (wanted, from, to, hint) => {
  expect(checkReadTap(wanted, from, to, [1, 3, 5])).toBe(hint)
})
