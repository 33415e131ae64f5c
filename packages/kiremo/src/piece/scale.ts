import { degreeOfPitch, pitchOfDegree, resolveScale } from '@tuvo/theory'
import { fitLength, roomAt, sortNotes } from './notes'
import { mapNoteLists } from './sections'
import type { Piece, PieceNote } from './types'

/**
 * Puts a list back in order after its pitches moved: of two notes that have become one, the longer
 * stays; a note ends where the next of its pitch begins.
 */
function settleNotes(notes: readonly PieceNote[]): PieceNote[] {
  const longestFirst = [...notes].sort((a, b) => b.len - a.len)
  const places = new Map(longestFirst.reverse().map((note) => [`${note.step} ${note.p}`, note]))
  const single = [...places.values()]
  return sortNotes(single).map((note) => {
    const len = fitLength(note.len, roomAt(single, note.p, note.step, Number.POSITIVE_INFINITY))
    return len === note.len ? note : { ...note, len }
  })
}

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
    sections: mapNoteLists(piece.sections, (notes) => settleNotes(notes.map(moved))),
  }
}
