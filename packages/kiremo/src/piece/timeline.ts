import { notesInCycle, sortNotes } from './notes'
import type { NoteList, Piece, PieceNote, SectionLetter } from './types'

/** The sections as they are played one after another. */
export function playOrder(piece: Piece): SectionLetter[] {
  return piece.order.length > 0 ? piece.order : [piece.current]
}

/**
 * The notes of the whole piece as it is played, each `step` counted from the piece's beginning.
 * Notes that a shorter cycle hides are left out, lengths end with their cycle.
 */
export function timeline(piece: Piece, list: NoteList): PieceNote[] {
  const { cycleSteps } = piece.time
  const laidOut = playOrder(piece).flatMap((letter, index) =>
    notesInCycle(piece.sections[letter]?.[list] ?? [], cycleSteps).map((note) => ({
      ...note,
      step: note.step + index * cycleSteps,
    })),
  )
  return sortNotes(laidOut)
}
