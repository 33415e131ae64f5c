import { seededRandom } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { cutJigsawPieces, isJigsawSolved, shuffleJigsawPieces } from './rules'

test('the tray never shows the tune itself, unless all pieces sound alike', () => {
  for (const tune of [
    [1, 3],
    [1, 1, 1, 3],
    [1, 3, 5, 3, 1, 2],
  ]) {
    const pieces = cutJigsawPieces(tune, 1)
    for (let seed = 0; seed < 30; seed++) {
      const order = shuffleJigsawPieces(pieces, seededRandom(seed))
      expect(isJigsawSolved(order, pieces)).toBe(false)
      expect([...order].sort((a, b) => a - b)).toEqual(pieces.map(({ id }) => id))
    }
  }
  expect(shuffleJigsawPieces(cutJigsawPieces([2, 2, 2], 1))).toEqual([0, 1, 2])
})

test('an odd last note is a piece of its own', () => {
  expect(cutJigsawPieces([1, 3, 5], 2).map(({ notes }) => notes.length)).toEqual([2, 1])
})
