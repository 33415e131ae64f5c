import type { ApplauseLevel } from '@tuvo/lessons'

type LoudPlace = NonNullable<ApplauseLevel['loud']>

/** A tap of a run, beside the target it met. */
export interface MetTarget {
  /** How far off it was; nothing for a note that nobody met. */
  offsetMs?: number
  isLoud?: boolean
}

/** Each from 0 to 1; steadiness and loudness only where the level asks for them. */
export interface ApplauseScore {
  notes: number
  steady?: number
  loud?: number
  meter: number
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

/** Being late all the time costs nothing; being late now and then does. */
function steadinessOf(offsets: number[], beatMs: number): number {
  if (offsets.length < MIN_STEADY_NOTES) return 0
  const mean = offsets.reduce((sum, ms) => sum + ms, 0) / offsets.length
  const variance = offsets.reduce((sum, ms) => sum + (ms - mean) ** 2, 0) / offsets.length
  const spread = Math.max(Math.sqrt(variance) / beatMs, EVEN_SHARE)
  return clamp01((UNEVEN_SHARE - spread) / (UNEVEN_SHARE - EVEN_SHARE))
}

function loudnessOf(targets: MetTarget[], where: LoudPlace): number {
  const { from, to } = loudRegion(where, targets.length)
  const right = targets.filter(
    ({ offsetMs, isLoud }, index) =>
      offsetMs !== undefined && Boolean(isLoud) === (index >= from && index < to),
  )
  return right.length / targets.length
}

export function scoreApplause(
  targets: MetTarget[],
  extras: number,
  beatMs: number,
  level: Pick<ApplauseLevel, 'steady' | 'loud'>,
): ApplauseScore {
  if (targets.length === 0)
    return { notes: 0, steady: level.steady && 0, loud: level.loud && 0, meter: 0 }
  const offsets = targets.flatMap(({ offsetMs }) => offsetMs ?? [])
  const notes = clamp01((offsets.length - 0.5 * extras) / targets.length)
  const steady = level.steady && steadinessOf(offsets, beatMs)
  const loud = level.loud && loudnessOf(targets, level.loud)
  const parts = [notes, notes, steady, loud].filter((part) => part !== undefined)
  const meter = clamp01(parts.reduce((sum, part) => sum + part, 0) / parts.length)
  return { notes, steady, loud, meter }
}

/** What held the applause back most. */
export function weakestPart({ notes, steady = 1, loud = 1 }: ApplauseScore): ApplausePart {
  const weakest = Math.min(notes, steady, loud)
  if (weakest === notes) return 'notes'
  return weakest === steady ? 'steady' : 'loud'
}

/** The goals that the card names. */
export function applauseGoals({ steady, loud }: Pick<ApplauseLevel, 'steady' | 'loud'>): string[] {
  const goals = [...(steady ? ['steady'] : []), ...(loud ? [`loud-${loud}`] : [])]
  return goals.length ? goals : ['notes']
}
