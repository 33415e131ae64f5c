import { degreeOfPitch, pitchOfDegree, resolveScale } from '@tuvo/theory'
import { withoutOverlaps } from './notes'
import { mapNoteLists } from './sections'
import type { Piece, PieceNote } from './types'

function movePitch(note: PieceNote, p: number): PieceNote {
  if (p === note.p) return note
  // A spelling belongs to the pitch it was written for.
  const { spell, ...rest } = note
  return { ...rest, p }
}

/** Every note keeps its degree; a note off the scale keeps its distance above its degree. */
export function changePieceScale(piece: Piece, scaleId: string, tonic?: number): Piece {
  const oldScale = resolveScale(piece.scaleId)
  const newScale = resolveScale(scaleId)
  const newTonic = tonic ?? newScale.defaultTonic

  const moved = (note: PieceNote) => {
    const { degree, octave } = degreeOfPitch(note.p, oldScale, piece.tonic)
    const distance = note.p - pitchOfDegree(degree, octave, oldScale, piece.tonic)
    const newDegree = Math.min(degree, newScale.degrees.length)
    return movePitch(note, pitchOfDegree(newDegree, octave, newScale, newTonic) + distance)
  }
  return {
    ...piece,
    pitchSystem: newScale.system,
    scaleId: newScale.id,
    tonic: newTonic,
    sections: mapNoteLists(piece.sections, (notes) => withoutOverlaps(notes.map(moved))),
  }
}
