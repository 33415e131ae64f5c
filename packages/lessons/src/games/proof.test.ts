/*
 * Tests the game of finding mistakes in a written copy of a tune: its rules, the comparison that
 * lists the differences, and whether the offered degrees suffice to mend the copy.
 */
import { expect, it } from 'vitest'
import { type EditOp, toGameNotes, tuneEditOps } from './proof'
import { testRules, testWay } from './testRules'

// With lengths switched off a longer 3 still equals a plain 3, so the last case counts 0 mistakes
// besides refusing the length.
testRules([
  [{ kind: 'proof', tune: [1, 2, 3, 4], written: [1, 2, 5, 4] }, []],
  [
    { kind: 'proof', tune: [1, 2, 3, 4], written: [1, 2, 4] },
    ['proof tur 1: eksik/fazla taş için edits açılmalı'],
  ],
  [
    { kind: 'proof', tune: [1, 2, { d: 3, len: 2 }], written: [1, 2, 3] },
    ['proof tur 1: lengths kapalıyken uzunluk yazılmaz', 'proof tur 1: 1-3 hata olmalı (şimdi 0)'],
  ],
])

// For a wrong pitch, at is the place in the correct tune. The copy 2 3 5 lacks the 1, so its 5
// stands at index 2 but is reported at 3, where the tune has 4.
it.each<[(number | { d: number; len: number })[], EditOp[]]>([
  [[1, 2, 3, 4], []],
  [[1, 2, 5, 4], [{ kind: 'pitch', at: 2 }]],
  [[1, 2, { d: 3, len: 2 }, 4], [{ kind: 'len', at: 2 }]],
  [[2, 3, 4], [{ kind: 'missing', at: 0 }]],
  [[1, 2, 3, 4, 5], [{ kind: 'extra', at: 4 }]],
  [
    [2, 3, 5],
    [
      { kind: 'missing', at: 0 },
      { kind: 'pitch', at: 3 },
    ],
  ],
])('finds the mistakes of the copy %j', (written, ops) => {
  expect(tuneEditOps(toGameNotes([1, 2, 3, 4]), toGameNotes(written), true)).toEqual(ops)
})

const proof = { kind: 'proof', tune: [1, 3, 5], written: [1, 2, 5] }

// Only the 2 is wrong and must become 3. Offering 3 and 5 is enough, while 1 2 5 lacks the one
// degree needed.
testWay([[{ ...proof, degrees: [3, 5] }], [{ ...proof, degrees: [1, 2, 5] }, 'kazanılamaz']])
