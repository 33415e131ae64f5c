/*
 * Tests which bass notes are accepted under a few melody notes.
 */
import { expect, it } from 'vitest'
import { anchorAccepted } from './anchor'
import { testRules } from './testRules'

const kite = (options: number[]) => ({ notes: [1, 3, 5], options })

// Under 1, 3, 5 the bass 1 fits and 4 does not, but 3 fits as well, so the second segment has no
// wrong option.
testRules([
  [
    { kind: 'anchor', levels: [{ segments: [kite([1, 4]), kite([1, 3]), kite([4, 4])] }] },
    [
      'anchor tur 1: parça 2: en az bir seçenek yanlış olmalı',
      'anchor tur 1: parça 3: options tekrarsız olmalı',
      'anchor tur 1: parça 3: kabul edilen bas yok (ok yaz ya da options değiştir)',
    ],
  ],
])

it('forgives one note in four above an anchor', () => {
  expect(anchorAccepted({ notes: [1, 3, 5, 2], options: [1, 4] })).toEqual([1])
  // Three notes allow no exception, and 2 does not fit above 1.
  expect(anchorAccepted({ notes: [1, 3, 2], options: [1, 4] })).toEqual([])
  expect(anchorAccepted({ notes: [1, 3, 2], options: [1, 4], ok: [4] })).toEqual([4])
})
