/*
 * Checks the rules of the melody edits: notes are cut to the room they have, and an edit that
 * changes nothing answers the very same piece. Hence many expectations use `toBe`, which compares
 * identity, where an equal copy would fail.
 */
import { describe, expect, it, test } from 'vitest'
import { createPiece, firstPiece } from './create'
import { clearMelody, extendNote, placeNote, removeNote } from './edit'
import type { Piece } from './types'

const place = (piece: Piece, p: number, step: number, len = 1) => placeNote(piece, { p, step, len })
const spans = (piece: Piece) => piece.sections.A!.melody.map(({ p, step, len }) => [p, step, len])

test('the first piece holds its tune', () => {
  const tune = [60, 64, 67, 65, 62, 60].map((p, index) => [p, [0, 2, 4, 5, 6, 7][index], 1])
  expect(spans(firstPiece())).toEqual(tune)
})

describe('a placed note', () => {
  const empty = createPiece()

  it('is cut at the end of the cycle and at the next note of its pitch', () => {
    // The first note has only step 15 left and shrinks from 4 to 1. The second stops where that
    // one begins, so 4 becomes 2. The note of pitch 62 is not held back by either.
    const piece = place(place(place(empty, 60, 15, 4), 60, 13, 4), 62, 13, 2)
    expect(spans(piece)).toEqual([
      [60, 13, 2],
      [62, 13, 2],
      [60, 15, 1],
    ])
  })

  it('takes nothing else along', () => {
    const note = { p: 60, step: 0, len: 1, lyric: 'la', spell: 'B#3' }
    expect(placeNote(empty, note).sections.A!.melody).toEqual([{ p: 60, step: 0, len: 1, vel: 96 }])
  })

  it.each([
    ['where its pitch sounds already', 60, 2, 1],
    ['before the cycle', 62, -1, 1],
    ['after the cycle', 62, 16, 1],
    ['without a length', 62, 0, 0],
  ])('is refused %s, with the same piece', (_, p, step, len) => {
    const piece = place(empty, 60, 1, 2)
    expect(place(piece, p, step, len)).toBe(piece)
  })
})

test('removing hits the note that sounds, extending only the one that starts', () => {
  // Pitch 60 now sounds from step 2 up to and including step 5. Step 4 therefore hits it for
  // removal but is no start to extend, and step 6 misses it.
  const piece = place(place(createPiece(), 60, 2, 4), 64, 2)
  expect(spans(removeNote(piece, 4, 60))).toEqual([[64, 2, 1]])
  expect(extendNote(piece, 4, 60, 1)).toBe(piece)
  expect(extendNote(piece, 2, 60, 4)).toBe(piece)
  // From step 2 to the end of 16 there is room for 14, and a length of 0 is raised to 1.
  expect(spans(extendNote(piece, 2, 60, 99))[0]).toEqual([60, 2, 14])
  expect(spans(extendNote(piece, 2, 60, 0))[0]).toEqual([60, 2, 1])
  expect(removeNote(piece, 6, 60)).toBe(piece)
})

test('an empty melody cannot be emptied', () => {
  const piece = createPiece()
  expect(clearMelody(piece)).toBe(piece)
})
