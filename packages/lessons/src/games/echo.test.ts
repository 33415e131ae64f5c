/*
 * Tries echo games on a level of three degrees, where an endOn of 8 breaks two rules at once.
 */
import { testRules } from './testRules'

const kutu = [1, 3, 5]

testRules(
  [
    [{ kind: 'echo', degrees: [1, 3, 5], rounds: 3 }, []],
    [
      { kind: 'echo', degrees: [1, 3, 3], rounds: 3, endOn: 8 },
      [
        'echo derecesi basamakta yok',
        'echo degrees tekrarsız olmalı',
        'endOn degrees içinde olmalı',
      ],
    ],
  ],
  kutu,
)
