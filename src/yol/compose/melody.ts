import { type PieceNote, sortNotes } from '@tuvo/kiremo'
import type { PitchRow } from '@tuvo/theory'

/** When the notes of a melody begin, how long they are, and the cycle they stand in. */
export interface RhythmFacts {
  starts: number[]
  lens: number[]
  cycleSteps: number
}

/** The melody as a child reads it: 8 is the upper home, 0 a note that has no row here. */
export function melodyDegrees(notes: readonly PieceNote[], rows: readonly PitchRow[]): number[] {
  return sortNotes(notes).map((note) => {
    const row = rows.find(({ p }) => p === note.p)
    if (!row) return 0
    return row.octave > 0 ? 8 : (row.degree ?? 0)
  })
}

export function rhythmFacts(notes: readonly PieceNote[], cycleSteps: number): RhythmFacts {
  const sorted = sortNotes(notes)
  return {
    starts: sorted.map((note) => note.step),
    lens: sorted.map((note) => note.len),
    cycleSteps,
  }
}
