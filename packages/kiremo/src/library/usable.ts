import { groupStarts } from '@tuvo/theory'
import { countHiddenNotes } from '../piece/level'
import type { Piece } from '../piece/types'

/**
 * Whether the editor can work with a stored piece: tries what it does as soon as a piece is open.
 * Anything stricter would refuse pieces that an older program left behind.
 */
export function isUsablePiece(value: unknown): value is Piece {
  const piece = value as Piece
  try {
    countHiddenNotes(piece)
    groupStarts(piece.time)
    const { sections, order, current, time } = piece
    const notes = Object.values(sections).flatMap(({ melody, bass }) => [...melody, ...bass])
    const hasPlaces = notes.every(({ p, step, len }) => Number.isInteger(p + step + len))
    const hasSections = [current, ...order].every((letter) => sections[letter])
    return hasPlaces && hasSections && time.cycleSteps > 0 && time.tempo.bpm > 0
  } catch {
    return false
  }
}
