/*
 * Checks the pure rules of the gap game with small tunes; a fixed seed and a sort keep the
 * shuffled offer comparable.
 */
import { seededRandom } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { applyFills, dropWrongFills, gapCandidates } from './rules'

test('each sound is offered once, also where two holes miss the same', () => {
  const offered = gapCandidates([3, 3], [4, 5], seededRandom(1))
  expect([...offered].sort()).toEqual([3, 4, 5])
})

test('a fill takes the length of the note it stands for', () => {
  const tune = [
    { d: 1, len: 2 },
    { d: 3, len: 4 },
    { d: 5, len: 2 },
  ]
  expect(applyFills(tune, [1, 2], [4, undefined])).toEqual([tune[0], { d: 4, len: 4 }, tune[2]])
})

test('only wrong stones that were judged are taken out', () => {
  // The 2 was judged and is not 4, so it goes; below, the 6 was laid after judging and stays.
  expect(dropWrongFills([3, 2], [3, 2], [3, 4])).toEqual([3, undefined])
  expect(dropWrongFills([3, 6], [3, 2], [3, 4])).toEqual([3, 6])
})
