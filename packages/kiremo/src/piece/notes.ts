import type { PieceNote } from './types'

type Span = Pick<PieceNote, 'step' | 'len'>

export function soundsAt(note: Span, step: number): boolean {
  return note.step <= step && step < note.step + note.len
}

/** The note of this pitch that sounds at the step. */
export function noteAt(notes: readonly PieceNote[], p: number, step: number) {
  return notes.find((note) => note.p === p && soundsAt(note, step))
}

/** How long a note may be: up to the next note of its pitch, or to the end of the cycle. */
export function roomAt(
  notes: readonly PieceNote[],
  p: number,
  step: number,
  cycleSteps: number,
): number {
  const laterStarts = notes
    .filter((note) => note.p === p && note.step > step)
    .map((note) => note.step)
  return Math.min(cycleSteps, ...laterStarts) - step
}

export function fitLength(len: number, room: number): number {
  return Math.max(1, Math.min(len, room))
}

export function sortNotes(notes: readonly PieceNote[]): PieceNote[] {
  return [...notes].sort((a, b) => a.step - b.step || a.p - b.p)
}

/**
 * Tidies notes that may overlap, as files can hold them. Of two notes of one pitch at one step the
 * longer stays, and a note ends where the next of its pitch begins.
 */
export function withoutOverlaps(notes: readonly PieceNote[]): PieceNote[] {
  const byPitch = [...notes].sort((a, b) => a.p - b.p || a.step - b.step || b.len - a.len)
  const single = byPitch.filter(({ p, step }, i) => {
    const before = byPitch[i - 1]
    return before?.p !== p || before.step !== step
  })
  const settled = single.map((note, i) => {
    const next = single[i + 1]
    const overlaps = next?.p === note.p && next.step < note.step + note.len
    return overlaps ? { ...note, len: next.step - note.step } : note
  })
  return sortNotes(settled)
}

/** What a cycle of this many steps shows and plays. */
export function notesInCycle(notes: readonly PieceNote[], cycleSteps: number): PieceNote[] {
  return notes
    .filter((note) => note.step < cycleSteps)
    .map((note) =>
      note.step + note.len > cycleSteps ? { ...note, len: cycleSteps - note.step } : note,
    )
}
