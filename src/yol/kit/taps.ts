import { isDoubleTap } from '../../platform'

/** A sound to be met, or a touch, in milliseconds from the beginning of a run. */
export interface TimedDegree {
  ms: number
  d: number
}

export interface PlayedTap extends TimedDegree {
  isLoud?: boolean
  /** How many clicks in a row the system has counted by then, where it was a mouse. */
  clicks?: number
}

export interface TapMatch {
  /** For each target the tap that met it. */
  met: (PlayedTap | undefined)[]
  hit: boolean[]
  hits: number
  /** Taps that met nothing. */
  extras: number
}

/** Gives every tap, in time order, the nearest free target of its degree within the window. */
export function matchTapsByDegree(
  targets: readonly TimedDegree[],
  taps: readonly PlayedTap[],
  windowMs: number,
): TapMatch {
  const met = targets.map((): PlayedTap | undefined => undefined)
  let extras = 0
  for (const tap of [...taps].sort((a, b) => a.ms - b.ms)) {
    let nearest = -1
    let shortest = Number.POSITIVE_INFINITY
    targets.forEach(({ ms, d }, index) => {
      const distance = Math.abs(tap.ms - ms)
      if (met[index] || d !== tap.d || distance > windowMs || distance >= shortest) return
      nearest = index
      shortest = distance
    })
    if (nearest < 0) extras += 1
    else met[nearest] = tap
  }
  const hit = met.map(Boolean)
  return { met, hit, hits: hit.filter(Boolean).length, extras }
}

/** Counts each double tap as one touch, for a child who touches everything twice. */
export function withoutEchoes(taps: readonly PlayedTap[]): PlayedTap[] {
  const firsts = new Map<number, number>()
  return taps.filter(({ ms, d, clicks }) => {
    const isEcho = isDoubleTap(ms - (firsts.get(d) ?? Number.NEGATIVE_INFINITY), clicks)
    if (isEcho) firsts.delete(d)
    else firsts.set(d, ms)
    return !isEcho
  })
}

/**
 * The touches of a run as they were meant. A double tap and two quick notes look the same. So
 * double taps count as one touch if the run is then worth more.
 */
export function meantTaps(
  taps: readonly PlayedTap[],
  worthOf: (taps: readonly PlayedTap[]) => number,
): readonly PlayedTap[] {
  const single = withoutEchoes(taps)
  return worthOf(single) > worthOf(taps) ? single : taps
}

type TapCounts = Omit<TapMatch, 'met'>

const isEnoughMet = ({ hit, hits }: TapCounts, minShare: number) =>
  hit.length > 0 && hits / hit.length >= minShare

/** Enough was met, and not by drumming on everything. */
export function isTapRunPassed(counts: TapCounts, minShare: number): boolean {
  return isEnoughMet(counts, minShare) && counts.extras <= Math.ceil(counts.hit.length / 2)
}

/** Why a run wasn't passed: whoever met enough was never late, only too busy. */
export function wasTooBusy(counts: TapCounts, minShare: number): boolean {
  return counts.extras > counts.hits || isEnoughMet(counts, minShare)
}
