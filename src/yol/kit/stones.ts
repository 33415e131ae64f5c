import { type GameNote, toDegreeNote } from '@tuvo/lessons'
import type { PitchRow } from '@tuvo/theory'
import type { PitchItem } from '../../audio'

/** A stone sounds a little shorter than it lasts, so that equal neighbours stay apart. */
export const SOUNDING_SHARE = 0.9

/** The row that sounds a pad value: 8 is the upper home. */
export function rowForDegree(rows: PitchRow[], degree: number): PitchRow | undefined {
  if (degree === 8) return rows.find((row) => row.degree === 1 && row.octave > 0)
  return rows.find((row) => row.degree === degree && row.octave <= 0)
}

export interface TimedStones {
  items: PitchItem[]
  /** For every item the stone it came from: rests make no item. */
  noteOf: number[]
}

export function stonesToPitchItems(
  stones: GameNote[],
  pitchOf: (degree: number) => number | undefined,
  stepSec: number,
): TimedStones {
  const timed: TimedStones = { items: [], noteOf: [] }
  let offsetSec = 0
  for (const [index, stone] of stones.entries()) {
    const { d, len } = toDegreeNote(stone)
    const p = d === 0 ? undefined : pitchOf(d)
    if (p !== undefined) {
      timed.items.push({ p, offsetSec, durationSec: len * stepSec * SOUNDING_SHARE })
      timed.noteOf.push(index)
    }
    offsetSec += len * stepSec
  }
  return timed
}

/** Moves on when the stone played is the one that the target asks for. */
export function advanceTargetIndex(target: number[], position: number, played: number): number {
  return target[position] === played ? position + 1 : position
}
