import { expect, test } from 'vitest'
import { createPiece } from './create'
import { changePieceScale } from './scale'
import type { Piece, PieceNote } from './types'

function pieceWith(melody: Partial<PieceNote>[], scaleId = 'major'): Piece {
  const notes = melody.map((note) => ({ p: 60, step: 0, len: 1, vel: 96, ...note }))
  return { ...createPiece({ scaleId }), sections: { A: { melody: notes, bass: notes } } }
}

const melodyOf = (piece: Piece) => piece.sections.A!.melody

test('notes keep their degree, and their distance where they lie off the scale', () => {
  const piece = pieceWith([{ p: 60 }, { p: 61 }, { p: 64 }, { p: 67 }, { p: 59 }])
  const minor = changePieceScale(piece, 'minor')
  expect(melodyOf(minor).map((note) => note.p)).toEqual([67, 69, 70, 72, 76])
  expect(minor.sections.A!.bass).toEqual(melodyOf(minor))
  expect(minor).toMatchObject({ scaleId: 'minor', tonic: 69, pitchSystem: 'edo12' })
})

test('degrees that fall together leave one note at a time', () => {
  const piece = pieceWith([
    { p: 69, step: 0, len: 4 },
    { p: 67, step: 0, len: 1 },
    { p: 71, step: 2, len: 1 },
  ])
  expect(melodyOf(changePieceScale(piece, 'pentatonic-major'))).toEqual([
    { p: 69, step: 0, len: 2, vel: 96 },
    { p: 69, step: 2, len: 1, vel: 96 },
  ])
})

test('a spelling goes with the pitch it was written for', () => {
  const piece = pieceWith([
    { p: 60, spell: 'C4' },
    { p: 64, spell: 'E4' },
  ])
  expect(melodyOf(changePieceScale(piece, 'minor', 60)).map((note) => note.spell)).toEqual([
    'C4',
    undefined,
  ])
})

test('a piece moves into another pitch system', () => {
  const rast = changePieceScale(pieceWith([{ p: 60 }, { p: 64 }]), 'rast')
  expect(rast).toMatchObject({ pitchSystem: 'edo53', tonic: 0 })
  expect(melodyOf(rast).map((note) => note.p)).toEqual([0, 17])
})
