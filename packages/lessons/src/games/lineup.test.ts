/*
 * Checks the shift rules of lineup, first through its level check and then on the shift picker
 * alone.
 */
import { expect, it } from 'vitest'
import { pickLineupShift } from './lineup'
import { testRules } from './testRules'

const lineup = { kind: 'lineup', degrees: [1, 2, 3, 4, 5] }

// In the third case the picked shift is 2, which turns 3, 4, 5, 4 into 5, 6, 7, 6 and leaves the
// degrees.
testRules([
  [{ ...lineup, disguise: 'shift', tune: [1, 2, 3] }, []],
  [
    { ...lineup, degrees: [1, 2, 3, 5], levels: [{}, { disguise: 'shift' }] },
    ['lineup seviye 2: shift için degrees içinde en az 3 kaydırılabilir derece gerekir'],
  ],
  [
    { ...lineup, disguise: 'shift', tune: [3, 4, 5, 4], len: 5 },
    [
      'lineup seviye 1: len tune uzunluğuyla aynı olmalı',
      'lineup seviye 1: tune kaydırılınca degrees dışına çıkıyor',
    ],
  ],
  [{ ...lineup, shift: 2 }, ['lineup seviye 1: shift yalnız disguise "shift" ile']],
])

// A shift of 2 moves 1, 2, 3 onto 3, 4, 5. Among 1, 2, 3, 5 no shift places more than two degrees,
// and a fixed shift of 3 places only 1 and 2.
it('moves a suspect only where three degrees find a place', () => {
  expect(pickLineupShift([1, 2, 3, 4, 5])).toBe(2)
  expect(pickLineupShift([1, 2, 3, 5])).toBeNull()
  expect(pickLineupShift([1, 2, 3, 4, 5], 3)).toBeNull()
})
