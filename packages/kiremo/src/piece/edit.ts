import { fitLength, noteAt, roomAt, sortNotes, soundsAt } from './notes'
import type { NoteList, Piece, PieceNote } from './types'

// Every edit answers the very same piece when it changes nothing: undo relies on that.

export type NewNote = Pick<PieceNote, 'p' | 'step' | 'len'> & { vel?: number }

export const DEFAULT_VELOCITY = 96

function withNotes(piece: Piece, list: NoteList, notes: PieceNote[]): Piece {
  const section = { ...piece.sections[piece.current]!, [list]: notes }
  return { ...piece, sections: { ...piece.sections, [piece.current]: section } }
}

export function placeNote(piece: Piece, note: NewNote, list: NoteList = 'melody'): Piece {
  const notes = piece.sections[piece.current]?.[list]
  const { p, step, len, vel = DEFAULT_VELOCITY } = note
  const { cycleSteps } = piece.time
  if (!notes || step < 0 || step >= cycleSteps || len < 1 || noteAt(notes, p, step)) return piece
  const placed = { p, step, len: fitLength(len, roomAt(notes, p, step, cycleSteps)), vel }
  return withNotes(piece, list, sortNotes([...notes, placed]))
}

/** Removes every note of the pitch that sounds at the step, wherever it starts. */
export function removeNote(
  piece: Piece,
  step: number,
  p: number,
  list: NoteList = 'melody',
): Piece {
  const notes = piece.sections[piece.current]?.[list]
  if (!notes || !noteAt(notes, p, step)) return piece
  const kept = notes.filter((note) => note.p !== p || !soundsAt(note, step))
  return withNotes(piece, list, kept)
}

/** Gives the melody note that starts at exactly this step another length. */
export function extendNote(piece: Piece, step: number, p: number, len: number): Piece {
  const notes = piece.sections[piece.current]?.melody
  const found = notes?.find((note) => note.p === p && note.step === step)
  if (!notes || !found) return piece
  const newLength = fitLength(len, roomAt(notes, p, step, piece.time.cycleSteps))
  if (newLength === found.len) return piece
  const changed = notes.map((note) => (note === found ? { ...note, len: newLength } : note))
  return withNotes(piece, 'melody', changed)
}

export function clearMelody(piece: Piece): Piece {
  return piece.sections[piece.current]?.melody.length ? withNotes(piece, 'melody', []) : piece
}
