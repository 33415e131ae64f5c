/*
 * Pins down which level `inferLevel` picks for a scale, a cycle and a set of pitches, and which
 * melody notes `countHiddenNotes` finds off the rows of a level.
 */
import { expect, test } from 'vitest'
import { createPiece } from './create'
import { placeNote } from './edit'
import { countHiddenNotes, inferLevel } from './level'

// The tonic is 60 throughout: 72 fails for its octave, 61 for the scale and 69 as the sixth
// degree. The empty lists show what scale and cycle decide alone.
test.each([
  ['kutu', 'major', 8, [60, 64, 67]],
  ['satir', 'major', 8, [60, 62]],
  ['ravelo', 'major', 8, [72]],
  ['ravelo', 'major', 8, [61]],
  ['ravelo', 'major', 8, [69]],
  ['kutu', 'major', 8, []],
  ['satir', 'major', 9, []],
  ['ravelo', 'major', 12, []],
  ['ravelo', 'harmonic-minor', 8, []],
  ['kopru', 'dorian', 8, []],
] as const)('%s shows %s in %i steps with %j', (level, scaleId, steps, pitches) => {
  const notes = pitches.map((p) => ({ p }))
  expect(inferLevel('edo12', scaleId, 60, steps, notes)).toBe(level)
})

test('commas off the scale need the finest level', () => {
  expect(inferLevel('edo53', 'rast', 0, 16, [{ p: 9 }])).toBe('kopru')
  expect(inferLevel('edo53', 'rast', 0, 16, [{ p: 10 }])).toBe('tamkoma')
})

test('melody notes off the rows of the level are hidden', () => {
  const piece = placeNote(createPiece({ level: 'kutu' }), { p: 60, step: 0, len: 1 })
  const withSecond = placeNote(piece, { p: 62, step: 1, len: 1 })
  const withBass = placeNote(withSecond, { p: 62, step: 1, len: 1 }, 'bass')
  // The same pitch lies in the bass too, yet only the melody note counts.
  expect(countHiddenNotes(withBass)).toBe(1)
  expect(countHiddenNotes({ ...withBass, level: 'satir' })).toBe(0)
})
