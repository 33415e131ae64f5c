import { type GameNote, toGameNote } from '@tuvo/lessons'
import type { TimedStone } from '../tunePool'

/** These games know two lengths: one beat and two. */
export interface TimedNote {
  d: number
  long: boolean
}

/** A note of a timed run, from the first beat after the count-in. */
export interface TimedTarget extends TimedNote {
  ms: number
  beats: 1 | 2
}

export type StaffTune = (GameNote | TimedStone)[]

const MAX_BPM = 70
const MAX_GAP_BEATS = 2

export function toTimedNotes(tune: StaffTune): TimedNote[] {
  return tune.map(toGameNote).map(({ d, len }) => ({ d, long: len >= 2 }))
}

/** Reading takes time: without a tempo of its own a level is never fast. */
export function levelBpm(bpm: number | undefined, packBpm: number): number {
  return bpm ?? Math.min(MAX_BPM, packBpm)
}

export function beatMsOf(bpm: number): number {
  return Math.round(60_000 / bpm)
}

function gapBefore(note: GameNote | TimedStone): number {
  const gap = typeof note === 'object' && 'gap' in note ? note.gap : 0
  return Math.min(MAX_GAP_BEATS, Math.max(0, gap))
}

export function buildTimedTargets(tune: StaffTune, beatMs: number): TimedTarget[] {
  let beat = 0
  return toTimedNotes(tune).map((note, index) => {
    beat += gapBefore(tune[index])
    const target = { ...note, ms: Math.round(beat * beatMs), beats: note.long ? 2 : 1 } as const
    beat += target.beats
    return target
  })
}

export function timedLength(targets: TimedTarget[], beatMs: number): number {
  const last = targets[targets.length - 1]
  return last ? last.ms + last.beats * beatMs : 0
}
