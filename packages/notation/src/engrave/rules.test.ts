/*
 * Checks the rules for line breaks and accidentals without drawing: widths go straight to
 * `breakStaffLines`, pitches through `layoutStaff` to `signsToDraw`.
 */
import { expect, test } from 'vitest'
import { layoutStaff } from '..'
import { type Place, pieceOf } from '../testPiece'
import { breakStaffLines } from './lines'
import { signsToDraw } from './signs'

test('measures fill lines, which are stretched but never squeezed', () => {
  // Two measures need 88 + 400 = 488 of the 500, a third doesn't fit. The 412 beside the start
  // room stretch each by 1.03 to 206.
  expect(breakStaffLines([200, 200, 200, 200], 500, 88)).toEqual([
    [206, 206],
    [206, 206],
  ])
  // Alone on its line, the last measure could reach 412, but takes the 1.03 of the line above.
  expect(breakStaffLines([200, 200, 200], 500, 88)).toEqual([[206, 206], [206]])
  expect(breakStaffLines([200], 500, 88)).toEqual([[412]])
  expect(breakStaffLines([900], 500, 88)).toEqual([[900]])
  expect(breakStaffLines([], 500, 88)).toEqual([])
})

/** The signs drawn before quarter notes of these pitches. */
function signs(pitches: number[], tonic = 60): string {
  const places = pitches.map((p, i): Place => [p, i * 4, 4])
  const { measures, keySignature } = layoutStaff(pieceOf(places, { tonic }))
  return signsToDraw(measures[0].items, keySignature)
    .map(([sign]) => sign ?? '-')
    .join(' ')
}

test('an accidental holds until the bar ends', () => {
  expect(signs([61, 62, 60, 61])).toBe('# - n #')
  // 73 is the same letter an octave higher, where the first sharp doesn't count.
  expect(signs([61, 61, 73, 74])).toBe('# - # -')
  // With F sharp in the key it is the natural that needs a sign, and then the return to F sharp.
  expect(signs([65, 66, 65, 67], 67)).toBe('n # n -')
})

test('a tied note repeats no accidental', () => {
  const { measures, keySignature } = layoutStaff(pieceOf([[61, 2, 8]]))
  expect(signsToDraw(measures[0].items, keySignature).flat()).toEqual(['#', null, null])
})
