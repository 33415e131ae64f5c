/*
 * Tests endOn against the degrees, and that an arch cannot end on its highest band.
 */
import { testRules, testWay } from './testRules'

const satir = [1, 2, 3, 4, 5]

testRules(
  [
    [
      { kind: 'draw', contour: 'arch', degrees: [1, 3, 5], endOn: 4 },
      ['draw endOn degrees içinde olmalı'],
    ],
  ],
  satir,
)

const arch = { kind: 'draw', contour: 'arch', degrees: [1, 3, 5] }

testWay([[{ ...arch, endOn: 1 }], [{ ...arch, endOn: 5 }, 'kazanılamaz']])
