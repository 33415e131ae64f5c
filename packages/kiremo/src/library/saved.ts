import { newId } from '../id'
import { countNotes } from '../piece/sections'
import type { Piece } from '../piece/types'

// Naming the keys also fixes their order: a signature kept with the draft must equal one computed
// after a restart, however the piece was put together.
const signedKeys = [
  ...['stepValue', 'cycleSteps', 'grouping', 'tempo', 'bpm', 'per', 'swing'],
  ...['A', 'B', 'C', 'D', 'melody', 'bass'],
  ...['p', 'step', 'len', 'vel', 'art', 'lyric', 'fine_cents', 'spell'],
]

/** Tells a piece from its saved state; what a child cannot change is not part of it. */
export function saveSignature(piece: Piece): string {
  const { title, authorCode, level, scaleId, tonic, time, order, sections } = piece
  const signed = [title, authorCode, level, scaleId, tonic, time, order, sections]
  return JSON.stringify(signed, signedKeys)
}

export function pieceHasNotes(piece: Piece): boolean {
  return countNotes(piece.sections) > 0
}

/** Drops the characters of a typed code that a child's code can't hold. */
export function sanitizeAuthorCode(text: string): string {
  return text.replace(/[^A-Za-z0-9_-]/g, '').slice(0, 30)
}

export function newPieceId(): string {
  return newId('p')
}
