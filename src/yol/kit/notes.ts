import type { DegreeNote } from '@tuvo/lessons'
import { type PitchSystemId, pitchSystemById } from '@tuvo/theory'
import { SOUNDING_SHARE } from './stones'
import type { GameSound, SoundTag } from './useGamePlayer'

interface RowOptions {
  /** When the first note begins, in seconds. */
  from?: number
  /** How much of its time a note sounds. */
  share?: number
  tag?: (index: number) => SoundTag
}

/** Notes in a row as sounds, in seconds; rests keep their time. Their tags are their places. */
export function notesToEvents(
  notes: readonly DegreeNote[],
  squareSec: number,
  { from = 0, share = SOUNDING_SHARE, tag = (index) => index }: RowOptions = {},
): (GameSound & { d: number })[] {
  let at = from
  return notes.map(({ d, len }, index) => {
    const sound = { d, at, dur: len * squareSec * share, tag: tag(index) }
    at += len * squareSec
    return sound
  })
}

/** How far an octave is: basses sound that much lower. */
export const octaveSteps = (system: PitchSystemId) => pitchSystemById(system).octave

/** Stones of equal length, one after the other. */
export const evenNotes = (degrees: readonly number[], len = 1): DegreeNote[] =>
  degrees.map((d) => ({ d, len }))
