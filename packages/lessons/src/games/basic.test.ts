/*
 * Tests the rules of four small games as rows of a game, its messages and the tune played with it,
 * and then the change of a single note.
 */
import { expect, test } from 'vitest'
import { applySpotChange } from '.'
import { type Finding, findings } from './findings'

/**
 * Only these degrees are allowed in the rows below, which is why 8 and 4 are refused.
 */
const kutu = [1, 3, 5]
const spot = (change: object) => ({ kind: 'spot', change })

// In the jigsaw rows 21 notes make 21 pieces, one too many, but only 11 in chunks of two. Setting
// a bare note to length 2 changes nothing, since that is its length already.
test.each<Finding>([
  [{ kind: 'echo', degrees: [1, 3, 5], rounds: 3 }, []],
  [
    { kind: 'echo', degrees: [1, 3, 3], rounds: 3, endOn: 8 },
    ['echo derecesi basamakta yok', 'echo degrees tekrarsız olmalı', 'endOn degrees içinde olmalı'],
  ],
  [{ kind: 'rhythm', pattern: [2, -2] }, ['rhythm en az iki nota içermeli']],
  [{ kind: 'rhythm', pattern: [2, 0, 2] }, ['uzunluk 0 olamaz']],
  [{ kind: 'jigsaw' }, ['jigsaw için en az 3 çalan notalı play gerekir'], [1, 0, 3]],
  [{ kind: 'jigsaw' }, [], Array(20).fill(1)],
  [
    { kind: 'jigsaw' },
    ['jigsaw en çok 20 parça olabilir (play 21 nota / chunk 1 = 21): yatay tablette sığmaz'],
    Array(21).fill(1),
  ],
  [{ kind: 'jigsaw', chunk: 2 }, [], Array(21).fill(1)],
  [spot({ index: 1, len: 1 }), [], [1, 3, 5]],
  [spot({ index: 1 }), ['degree ya da len gerekir'], [1, 3, 5]],
  [spot({ index: 1, len: 1 }), ['spot için play gerekir']],
  [spot({ index: 1, len: 2 }), ['spot change notayı değiştirmiyor'], [1, 3, 5]],
  [spot({ index: 3, len: 1 }), ['spot change.index çalan bir notayı göstermeli'], [1, 3, 5]],
  [spot({ index: 1, degree: 4 }), ['spot change.degree basamakta yok'], [1, 3, 5]],
])('%j: %j', (game, messages, play) => {
  expect(findings(game, play, kutu)).toEqual(messages)
})

test('changes one note of a tune and leaves the others as they are written', () => {
  // Only the changed note is written out with its length; the bare 5 stays bare.
  expect(applySpotChange([1, { d: 3, len: 1 }, 5], { index: 0, degree: 2 })).toEqual([
    { d: 2, len: 2 },
    { d: 3, len: 1 },
    5,
  ])
})
