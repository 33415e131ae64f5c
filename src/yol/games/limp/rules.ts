import type { TimedDegree } from '../../kit'

export type Foot = 'L' | 'R'
export type LimpReason = 'miss' | 'extra' | 'foot' | 'short'

/** A bar of groups of two and three steps. */
export interface LimpBar {
  grouping: readonly number[]
  stepMs: number
  windowMs: number
}

export const limpWindowMs = (grouping: readonly number[], stepMs: number) =>
  Math.min(180, Math.floor(0.45 * Math.min(...grouping) * stepMs))

/** The step on which each group begins. */
export function groupOffsets(grouping: readonly number[]): number[] {
  let from = 0
  return grouping.map((length) => {
    const start = from
    from += length
    return start
  })
}

export const barMsOf = ({ grouping, stepMs }: LimpBar) =>
  grouping.reduce((sum, length) => sum + length, 0) * stepMs

/** The bar that a touch belongs to, also if it came a little too early. */
export const barOfTap = (ms: number, bar: LimpBar) => Math.floor((ms + bar.windowMs) / barMsOf(bar))

/** The long group that a touch has cut short, as it fell into its middle. */
function cutGroup(ms: number, { grouping, stepMs, windowMs }: LimpBar): number {
  const starts = groupOffsets(grouping)
  const shortest = Math.min(...grouping)
  return grouping.findIndex(
    (length, group) =>
      length > shortest &&
      ms > starts[group] * stepMs + windowMs &&
      ms < (starts[group] + length) * stepMs - windowMs,
  )
}

/** What was wrong with a bar; nothing when every group was begun once, with feet in turn. */
export function limpProblem(taps: readonly TimedDegree[], bar: LimpBar): LimpReason | undefined {
  const { grouping, stepMs, windowMs } = bar
  const starts = groupOffsets(grouping).map((step) => step * stepMs)
  const hit = starts.map(() => false)
  const extras: number[] = []
  for (const { ms } of taps) {
    const near = starts
      .map((start, group) => ({ group, distance: Math.abs(ms - start) }))
      .filter(({ group, distance }) => !hit[group] && distance <= windowMs)
      .sort((a, b) => a.distance - b.distance)
    if (near.length > 0) hit[near[0].group] = true
    else extras.push(ms)
  }
  const alternates = taps.every((tap, index) => tap.d !== taps[index + 1]?.d)
  const hasAll = hit.every(Boolean)
  if (hasAll && extras.length === 0 && alternates) return undefined
  const cut = extras.map((ms) => cutGroup(ms, bar)).find((group) => group >= 0)
  // Zunu's sentence about a group that was cut short speaks of the last one.
  if (cut !== undefined) return cut === grouping.length - 1 ? 'short' : 'extra'
  if (!hasAll) return 'miss'
  return alternates ? 'extra' : 'foot'
}

function problemInBar(taps: readonly TimedDegree[], bar: LimpBar, index: number) {
  const own = taps
    .filter(({ ms }) => barOfTap(ms, bar) === index)
    .map(({ ms, d }) => ({ ms: ms - index * barMsOf(bar), d }))
  return limpProblem(own, bar)
}

export const cleanBars = (taps: readonly TimedDegree[], bar: LimpBar, bars: number) =>
  Array.from({ length: bars }, (_, index) => problemInBar(taps, bar, index)).filter(
    (problem) => !problem,
  ).length

export interface Walk {
  /** Clean bars in a row, up to now. */
  streak: number
  /** What was wrong with the latest bar that was not clean. */
  reason?: LimpReason
}

/** How the walk has gone after some bars. It ends as soon as enough of them were clean. */
export function walkBars(
  taps: readonly TimedDegree[],
  bar: LimpBar,
  bars: number,
  need: number,
): Walk {
  const walk: Walk = { streak: 0 }
  for (let index = 0; index < bars && walk.streak < need; index++) {
    const problem = problemInBar(taps, bar, index)
    walk.streak = problem ? 0 : walk.streak + 1
    if (problem) walk.reason = problem
  }
  return walk
}
