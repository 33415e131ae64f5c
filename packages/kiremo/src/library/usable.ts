import { groupStarts } from '@tuvo/theory'
import { countHiddenNotes } from '../piece/level'
import { timeline } from '../piece/timeline'
import type { Piece } from '../piece/types'
import { pieceHasNotes } from './saved'

/**
 * Whether the editor can work with a stored piece: tries what it does as soon as a piece is open.
 * Anything stricter would refuse pieces that an older program left behind.
 */
export function isUsablePiece(value: unknown): value is Piece {
  const piece = value as Piece
  try {
    countHiddenNotes(piece)
    pieceHasNotes(piece)
    groupStarts(piece.time)
    const notes = [...timeline(piece, 'melody'), ...timeline(piece, 'bass')]
    const hasPlaces = notes.every(({ p, step, len }) => Number.isInteger(p + step + len))
    return hasPlaces && piece.time.tempo.bpm > 0 && piece.sections[piece.current] !== undefined
  } catch {
    return false
  }
}
