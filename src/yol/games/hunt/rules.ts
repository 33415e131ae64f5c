import { type HuntLevel, huntTargets, huntTraps, type TapWindow } from '@tuvo/lessons'

const SHORTEST_NOTE_MS = 450
const LONGEST_NOTE_MS = 800

export const huntNoteMs = ({ noteMs }: HuntLevel, stepSec: number) =>
  noteMs ?? Math.min(LONGEST_NOTE_MS, Math.max(SHORTEST_NOTE_MS, Math.round(stepSec * 2000)))

export interface HuntTiming {
  /** The times in which a copy of the motif sounds. */
  targets: TapWindow[]
  /** And those of copies that only begin like it. */
  traps: TapWindow[]
  windowMs: number
}

export function huntTiming(level: HuntLevel, noteMs: number): HuntTiming {
  const windowAt = (index: number) => ({
    startMs: index * noteMs,
    endMs: (index + level.motif.length) * noteMs,
  })
  return {
    targets: huntTargets(level).map(windowAt),
    traps: level.match === 'near' ? huntTraps(level).map(windowAt) : [],
    windowMs: level.windowMs ?? Math.round(noteMs / 2),
  }
}
