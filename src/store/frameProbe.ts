/** How long frames are watched; also how long the scene's tilt takes. */
export const PROBE_WINDOW_MS = 640

const LONG_FRAME_MS = 34
const LEADING_GAPS = 3
const FEWEST_GAPS = 12
const SLOW_SPAN_MS = 0.8 * PROBE_WINDOW_MS
const SLOW_LONG_SHARE = 0.3
const SLOW_MEAN_MS = 33

export interface FrameStats {
  n: number
  avgMs: number
  maxMs: number
  longCount: number
  longShare: number
  spanMs: number
}

export type FrameVerdict = 'ok' | 'slow' | 'unknown'

/** Sums up the gaps between animation frames; the first few don't count. */
export function frameStats(stamps: readonly number[]): FrameStats {
  const spanMs = stamps.length < 2 ? 0 : stamps[stamps.length - 1]! - stamps[0]!
  const gaps = stamps
    .slice(1)
    .map((stamp, index) => stamp - stamps[index]!)
    .slice(LEADING_GAPS)
  const n = gaps.length
  if (n === 0) return { n, avgMs: 0, maxMs: 0, longCount: 0, longShare: 0, spanMs }
  const longCount = gaps.filter((gap) => gap > LONG_FRAME_MS).length
  const avgMs = gaps.reduce((sum, gap) => sum + gap, 0) / n
  return { n, avgMs, maxMs: Math.max(...gaps), longCount, longShare: longCount / n, spanMs }
}

export function classifyFrames({ n, avgMs, longShare, spanMs }: FrameStats): FrameVerdict {
  if (n < FEWEST_GAPS) return spanMs >= SLOW_SPAN_MS ? 'slow' : 'unknown'
  return longShare >= SLOW_LONG_SHARE || avgMs >= SLOW_MEAN_MS ? 'slow' : 'ok'
}
