/** A note by its scale degree: 0 is a rest, 8 the upper home. Its length counts grid squares. */
export interface DegreeNote {
  d: number
  len: number
}

/** A note as packs write it: the degree alone takes a length that depends on where it stands. */
export type GameNote = number | DegreeNote

export function readNote(note: GameNote, bareLength: number): DegreeNote {
  return typeof note === 'number' ? { d: note, len: bareLength } : note
}

/** Reads a note of a step's own tune, and of the games that play like one. */
export const toDegreeNote = (note: GameNote) => readNote(note, 2)

/** Reads a note of a tune that a game brings along. */
export const toGameNote = (note: GameNote) => readNote(note, 1)

export const degreesOf = (notes: GameNote[]) => notes.map((note) => toGameNote(note).d)

export function soundingNotes(notes: DegreeNote[] = []): DegreeNote[] {
  return notes.filter((note) => note.d !== 0)
}

export function totalLength(notes: DegreeNote[]): number {
  return notes.reduce((length, note) => length + note.len, 0)
}

/** How many squares a bar of such groups has. */
export const squaresOf = (grouping: number[]) =>
  grouping.reduce((squares, group) => squares + group, 0)
