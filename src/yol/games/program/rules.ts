import type { ProgramLevel } from '@tuvo/lessons'

export const SPEEDS = ['slow', 'mid', 'fast'] as const
export const LOUDNESSES = ['soft', 'loud'] as const
export type Speed = (typeof SPEEDS)[number]
export type Loudness = (typeof LOUDNESSES)[number]

/** A piece of the concert: a tune of the pool, and how it is to be played. */
export interface ProgrammeEntry {
  id: string
  speed?: Speed
  loud?: Loudness
}

export type ProgrammeProblem = 'count' | 'unset' | 'fastPair' | 'startQuiet' | 'endLoud'

const DEFAULT_COUNT = 3
const speedFactor: Record<Speed, number> = { slow: 1.7, mid: 1, fast: 0.6 }
const velocity: Record<Loudness, number> = { soft: 40, loud: 118 }
const MIN_NOTE_SEC = 0.3
const MAX_NOTE_SEC = 0.6

export const programmeCount = ({ count = DEFAULT_COUNT }: ProgramLevel) => count

/** A concert of these pieces that keeps all rules. */
export function wonProgramme(ids: string[]): ProgrammeEntry[] {
  const last = ids.length - 1
  return ids.map((id, index) => ({ id, speed: 'mid', loud: index === last ? 'loud' : 'soft' }))
}

/** Where two fast pieces follow each other, the place of the first. */
const fastPairAt = (entries: ProgrammeEntry[]) =>
  entries.findIndex(({ speed }, i) => speed === 'fast' && entries[i + 1]?.speed === 'fast')

/** The first thing that keeps the concert from beginning. */
export function checkProgramme(
  entries: ProgrammeEntry[],
  level: ProgramLevel,
): ProgrammeProblem | undefined {
  if (entries.length !== programmeCount(level)) return 'count'
  if (entries.some(({ speed, loud }) => !speed || !loud)) return 'unset'
  if (level.noFastPair && fastPairAt(entries) >= 0) return 'fastPair'
  if (level.startQuiet && entries[0].loud !== 'soft') return 'startQuiet'
  if (level.endLoud && entries[entries.length - 1].loud !== 'loud') return 'endLoud'
  return undefined
}

/** The piece to set anew, once they are all there. */
export function pieceToChange(entries: ProgrammeEntry[], level: ProgramLevel) {
  const problem = checkProgramme(entries, level)
  if (problem === 'fastPair') return entries[fastPairAt(entries) + 1]
  return problem === 'endLoud' ? entries[entries.length - 1] : entries[0]
}

/** Tells whether a piece was heard as it is set now. */
export function settingKey({ speed = '-' as Speed, loud = '-' as Loudness }: ProgrammeEntry) {
  return `${speed}:${loud}`
}

/** A piece as it will sound in the concert: every note takes the same time. */
export function programmeSounds(notes: number[], entry: ProgrammeEntry, stepSec: number) {
  const unit = Math.min(MAX_NOTE_SEC, Math.max(MIN_NOTE_SEC, stepSec * 2))
  const noteSec = unit * speedFactor[entry.speed ?? 'mid']
  const vel = velocity[entry.loud ?? 'soft']
  return notes.map((d, index) => ({ d, at: index * noteSec, dur: noteSec * 0.9, vel }))
}
