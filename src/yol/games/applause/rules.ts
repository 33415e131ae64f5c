import type { ApplauseLevel } from '@tuvo/lessons'
import { matchTapsByDegree, type PlayedTap, type TimedDegree } from '../../kit/taps'

type LoudPlace = NonNullable<ApplauseLevel['loud']>

/** All shares go from 0 to 1; steadiness and loudness only where the level asks for them. */
export interface ApplauseScore {
  notes: number
  steady?: number
  loud?: number
  meter: number
  hits: number
  /** Touches that met nothing. */
  extras: number
}

export type ApplausePart = 'notes' | 'steady' | 'loud'

const clamp01 = (value: number) => Math.min(1, Math.max(0, value))

/** The notes that are to be loud, as a stretch of their places. */
export function loudRegion(where: LoudPlace, count: number): { from: number; to: number } {
  const length = Math.max(1, Math.round(count / 3))
  const begin = { start: 0, middle: Math.floor((count - length) / 2), end: count - length }
  return { from: begin[where], to: begin[where] + length }
}

const EVEN_SHARE = 0.04
const UNEVEN_SHARE = 0.2
const MIN_STEADY_NOTES = 3

/**
 * How evenly the child plays. Being late all the time costs nothing; being late now and then does.
 */
function steadinessOf(offsets: number[], beatMs: number): number {
  if (offsets.length < MIN_STEADY_NOTES) return 0
  const mean = offsets.reduce((sum, ms) => sum + ms, 0) / offsets.length
  const variance = offsets.reduce((sum, ms) => sum + (ms - mean) ** 2, 0) / offsets.length
  const spread = Math.max(Math.sqrt(variance) / beatMs, EVEN_SHARE)
  return clamp01((UNEVEN_SHARE - spread) / (UNEVEN_SHARE - EVEN_SHARE))
}

/**
 * The share of notes that were as loud or as soft as they should be. It is 0 if most of the loud
 * passage was soft: otherwise a child who never plays loud would get points for the rest.
 */
function loudnessOf(met: (PlayedTap | undefined)[], where: LoudPlace): number {
  const { from, to } = loudRegion(where, met.length)
  const passage = met.slice(from, to).filter((tap) => tap !== undefined)
  const loudNotes = passage.filter(({ isLoud }) => isLoud).length
  if (loudNotes * 2 <= passage.length) return 0
  const around = [...met.slice(0, from), ...met.slice(to)]
  const softNotes = around.filter((tap) => tap && !tap.isLoud).length
  return (loudNotes + softNotes) / met.length
}

export function scoreApplause(
  targets: readonly TimedDegree[],
  taps: readonly PlayedTap[],
  windowMs: number,
  beatMs: number,
  isSteady?: boolean,
  loudPlace?: LoudPlace,
): ApplauseScore {
  const { met, hits, extras } = matchTapsByDegree(targets, taps, windowMs)
  const offsets = met.flatMap((tap, index) => (tap ? tap.ms - targets[index].ms : []))
  const notes = targets.length && clamp01((hits - 0.5 * extras) / targets.length)
  const steady = isSteady ? steadinessOf(offsets, beatMs) : undefined
  const loud = loudPlace && loudnessOf(met, loudPlace)
  const parts = [notes, notes, steady, loud].filter((part) => part !== undefined)
  const meter = clamp01(parts.reduce((sum, part) => sum + part, 0) / parts.length)
  return { notes, steady, loud, meter, hits, extras }
}

/** Whether the applause is loud enough. Without the loud passage no other merit helps. */
export const winsApplause = ({ meter, loud }: ApplauseScore, goal: number) =>
  meter >= goal && loud !== 0

/** What held the applause back most. */
export function weakestPart({
  notes,
  steady = 1,
  loud = 1,
}: Pick<ApplauseScore, ApplausePart>): ApplausePart {
  const weakest = Math.min(notes, steady, loud)
  if (weakest === notes) return 'notes'
  return weakest === steady ? 'steady' : 'loud'
}

export type ApplauseGoal = 'notes' | 'steady' | `loud-${LoudPlace}`

/** The goals that the card names. */
export function applauseGoals(level: Pick<ApplauseLevel, 'steady' | 'loud'>): ApplauseGoal[] {
  const goals: ApplauseGoal[] = []
  if (level.steady) goals.push('steady')
  if (level.loud) goals.push(`loud-${level.loud}`)
  return goals.length ? goals : ['notes']
}

const LONG_PRESS_MS = 400

/**
 * Whether the child plays loud after a press of the pedal. A long press is loud only while it
 * lasts; a short one switches between loud and soft.
 */
export function isLoudAfterPress(wasLoud: boolean, heldMs: number): boolean {
  return heldMs <= LONG_PRESS_MS && !wasLoud
}
