/** Why a run was not right yet. */
export type CountinProblem = 'none' | 'early' | 'late' | 'overrun' | 'short' | 'wobbly'

export interface CountinScore {
  /** For each kept beat whether it was tapped. */
  hit: boolean[]
  problem?: CountinProblem
}

const MIN_SHARE = 0.75

/** How far a tap may lie from its beat; fast beats leave less room. */
export const countinWindowMs = (beatMs: number) => Math.min(220, Math.floor(0.45 * beatMs))

export function scoreCountin(
  tapsMs: readonly number[],
  keep: number,
  beatMs: number,
  windowMs: number,
): CountinScore {
  const hit = Array.from({ length: keep }, () => false)
  const taps = [...tapsMs].sort((a, b) => a - b)
  if (taps.length === 0) return { hit, problem: 'none' }
  if (taps[0] < -windowMs) return { hit, problem: 'early' }
  if (taps[0] > windowMs) return { hit, problem: 'late' }
  for (const tap of taps) {
    const near = [...hit.keys()].filter(
      (beat) => !hit[beat] && Math.abs(tap - beat * beatMs) <= windowMs,
    )
    near.sort((a, b) => Math.abs(tap - a * beatMs) - Math.abs(tap - b * beatMs))
    if (near.length > 0) hit[near[0]] = true
  }
  const isSteady = hit.filter(Boolean).length / keep >= MIN_SHARE
  if (taps[taps.length - 1] > (keep - 1) * beatMs + windowMs) return { hit, problem: 'overrun' }
  if (!hit[keep - 1]) return { hit, problem: 'short' }
  return isSteady ? { hit } : { hit, problem: 'wobbly' }
}
