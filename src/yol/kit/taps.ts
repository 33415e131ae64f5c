/** A sound to be met, or a touch, in milliseconds from the beginning of a run. */
export interface TimedDegree {
  ms: number
  d: number
}

export interface TapMatch {
  /** For each target whether it was met. */
  hit: boolean[]
  hits: number
  /** Taps that met nothing. */
  extras: number
}

/** Gives every tap, in time order, the nearest free target of its degree within the window. */
export function matchTapsByDegree(
  targets: readonly TimedDegree[],
  taps: readonly TimedDegree[],
  windowMs: number,
): TapMatch {
  const hit = targets.map(() => false)
  let extras = 0
  for (const tap of [...taps].sort((a, b) => a.ms - b.ms)) {
    let nearest = -1
    let shortest = Number.POSITIVE_INFINITY
    targets.forEach(({ ms, d }, index) => {
      const distance = Math.abs(tap.ms - ms)
      if (hit[index] || d !== tap.d || distance > windowMs || distance >= shortest) return
      nearest = index
      shortest = distance
    })
    if (nearest < 0) extras += 1
    else hit[nearest] = true
  }
  return { hit, hits: hit.filter(Boolean).length, extras }
}

/** Enough was met, and not by drumming on everything. */
export function isTapRunPassed({ hit, hits, extras }: TapMatch, minShare: number): boolean {
  return hit.length > 0 && hits / hit.length >= minShare && extras <= Math.ceil(hit.length / 2)
}
