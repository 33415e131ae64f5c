import { evenNotes, notesToEvents } from './notes'
import type { GameSound } from './useGamePlayer'

/** Seconds from one note to the next in the tunes of the puzzles: never hurried, never dull. */
export function tuneStepSec(stepSec: number): number {
  return Math.min(0.7, Math.max(0.4, 2 * stepSec))
}

/** A tune of even notes that dwells on its last one. Its tags are the places of its notes. */
export function tuneEvents(degrees: readonly number[], spacing: number, from = 0): GameSound[] {
  const sounds = notesToEvents(evenNotes(degrees), spacing, { from })
  return sounds.map((sound, index) =>
    index === sounds.length - 1 ? { ...sound, dur: 1.6 * spacing } : sound,
  )
}
