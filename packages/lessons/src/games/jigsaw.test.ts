/*
 * Holds jigsaw to its limits: 20 pieces pass and 21 don't, while 21 notes in chunks of 2 make 11
 * pieces.
 */
import { testRules } from './testRules'

const kutu = [1, 3, 5]

testRules(
  [
    [{ kind: 'jigsaw' }, ['jigsaw için en az 3 çalan notalı play gerekir'], [1, 0, 3]],
    [{ kind: 'jigsaw' }, [], Array(20).fill(1)],
    [
      { kind: 'jigsaw' },
      ['jigsaw en çok 20 parça olabilir (play 21 nota / chunk 1 = 21): yatay tablette sığmaz'],
      Array(21).fill(1),
    ],
    [{ kind: 'jigsaw', chunk: 2 }, [], Array(21).fill(1)],
  ],
  kutu,
)
