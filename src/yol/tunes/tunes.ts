import { KEPT, keep, readKept } from '../../drawer'

export const TUNE_MIN_STONES = 4
export const TUNE_MAX_STONES = 8
const TUNES_KEPT = 30

/** A small tune that a child played for Zunu at the end of a lesson. */
export interface YolTune {
  week: number
  /** When it was finished, as an ISO text. */
  at: string
  /** Stones from 1 to 8, the upper home. */
  notes: number[]
}

const isStone = (value: unknown) =>
  Number.isInteger(value) && Number(value) >= 1 && Number(value) <= 8

export function areTuneNotes(value: unknown): value is number[] {
  if (!Array.isArray(value) || !value.every(isStone)) return false
  return value.length >= TUNE_MIN_STONES && value.length <= TUNE_MAX_STONES
}

function isYolTune(value: unknown): value is YolTune {
  const { week, at, notes } = (value ?? {}) as Partial<YolTune>
  return (
    Number.isInteger(week) && Number(week) >= 1 && typeof at === 'string' && areTuneNotes(notes)
  )
}

export function parseYolTunes(stored: unknown): YolTune[] {
  return Array.isArray(stored) ? stored.filter(isYolTune) : []
}

/** The tunes kept on this device, oldest first; what is damaged is left out. */
export function readYolTunes(): YolTune[] {
  return parseYolTunes(readKept(KEPT.tunes))
}

/** Answers whether the tune was kept. */
export function appendYolTune(tune: YolTune): boolean {
  return keep(KEPT.tunes, [...readYolTunes(), tune].slice(-TUNES_KEPT))
}

/** Adds a stone. The tune stays the same if it is full, or if there is no such stone. */
export function addTuneStone(tune: number[], stone: number): number[] {
  return isTuneFull(tune) || !isStone(stone) ? tune : [...tune, stone]
}

export function canFinishTune(tune: readonly number[]): boolean {
  return tune.length >= TUNE_MIN_STONES
}

export function isTuneFull(tune: readonly number[]): boolean {
  return tune.length >= TUNE_MAX_STONES
}
