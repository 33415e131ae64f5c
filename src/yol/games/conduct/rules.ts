import type { GameConfig, TrailPoint } from '../../kit'

export type ConductTask = GameConfig<'conduct'>['task']
export type ConductProblem = 'incomplete' | 'fast' | 'pace' | 'uneven' | 'small' | 'volume'

export interface ConductBeat {
  /** When the finger crossed the beat's line, in seconds. */
  t: number
  /** How much of the height the finger has used since the beat before. */
  swing: number
}

/** An attempt under way. */
export interface ConductTake {
  /** Where the finger came down, from 0 to 1. */
  from: number
  beats: readonly ConductBeat[]
  last: TrailPoint
  lowest: number
  highest: number
}

const LEAST_BEATS = 5
const FASTEST_SEC = 0.15
const RATIO = 1.3
const MOST_UNEVEN = 0.35
const LEAST_SWING = 0.12
const LEAST_DROP = 0.05
const FIRST_VELOCITY = 85
const FULL_SWING = 0.45
/**
 * The least share of the way to the second dot. It is left when a finger begins at the far edge of
 * the first.
 */
const SHORTEST_WAY = 0.3

/** Where a beat sounds: a quarter into its column, where its dot is. */
const lineOf = (beat: number, count: number) => (beat + 0.25) / count

/** How many further beats the finger has reached. */
export function beatsCrossed(next: number, x: number, count: number): number {
  let crossed = 0
  while (next + crossed < count && lineOf(next + crossed, count) <= x) crossed += 1
  return crossed
}

export const swingToVelocity = (swing: number) =>
  Math.round(40 + Math.min(1, Math.max(0, swing / FULL_SWING)) * 80)

/** The first beat has no movement before it. */
export const velocityOf = (beat: number, swing: number) =>
  beat === 0 ? FIRST_VELOCITY : swingToVelocity(swing)

export const beginTake = (point: TrailPoint): ConductTake => ({
  from: point.x,
  beats: [],
  last: point,
  lowest: point.y,
  highest: point.y,
})

/**
 * Lengthens the time between the first two beats, if the finger began on the first dot and so had a
 * shorter way to the second.
 */
function withWholeFirstGap(beats: readonly ConductBeat[], from: number, count: number) {
  const [first, second] = beats
  const way = Math.min(1, Math.max(SHORTEST_WAY, (lineOf(1, count) - from) * count))
  return [{ ...first, t: second.t - (second.t - first.t) / way }, ...beats.slice(1)]
}

/**
 * Adds a point of the finger's way. A fast finger may cross several beats in between, each at its
 * own time.
 */
export function conductOn(take: ConductTake, point: TrailPoint, count: number): ConductTake {
  const { from, beats, last } = take
  const lowest = Math.min(take.lowest, point.y)
  const highest = Math.max(take.highest, point.y)
  const crossed = beatsCrossed(beats.length, point.x, count)
  if (crossed === 0) return { ...take, last: point, lowest, highest }
  const way = point.x - last.x
  const timeAt = (x: number) => {
    const share = Math.abs(way) < 1e-6 ? 1 : Math.min(1, Math.max(0, (x - last.x) / way))
    return last.t + (point.t - last.t) * share
  }
  const given = Array.from({ length: crossed }, (_, index) => {
    const beat = beats.length + index
    return { t: timeAt(lineOf(beat, count)), swing: beat === 0 ? 0 : highest - lowest }
  })
  const reached = [...beats, ...given]
  const hasFirstGap = beats.length < 2 && reached.length >= 2
  return {
    from,
    beats: hasFirstGap ? withWholeFirstGap(reached, from, count) : reached,
    last: point,
    lowest: point.y,
    highest: point.y,
  }
}

const mean = (list: readonly number[]) => list.reduce((sum, value) => sum + value, 0) / list.length

/** The means of the first and the last half, without the middle entry of an odd number. */
function halves(list: readonly number[]): [first: number, last: number] {
  const half = Math.max(1, Math.floor(list.length / 2))
  return [mean(list.slice(0, half)), mean(list.slice(-half))]
}

const isClearlyMore = (more: number, less: number) => more / Math.max(less, 0.001) >= RATIO

/** How much the gaps differ, without the one that lies farthest off. */
function unevenness(gaps: readonly number[]): number {
  const middle = mean(gaps)
  const distances = gaps.map((gap) => Math.abs(gap - middle))
  const farthest = distances.indexOf(Math.max(...distances))
  const rest = gaps.filter((_, index) => index !== farthest)
  const center = mean(rest)
  return Math.sqrt(mean(rest.map((gap) => (gap - center) ** 2))) / center
}

const judges: Record<
  ConductTask,
  (gaps: number[], swings: number[]) => ConductProblem | undefined
> = {
  accel(gaps) {
    const [first, last] = halves(gaps)
    return isClearlyMore(first, last) ? undefined : 'pace'
  },
  steady: (gaps) => (unevenness(gaps) <= MOST_UNEVEN ? undefined : 'uneven'),
  quiet(_, swings) {
    if (Math.max(...swings) < LEAST_SWING) return 'small'
    const [first, last] = halves(swings)
    return isClearlyMore(first, last) && first - last >= LEAST_DROP ? undefined : 'volume'
  },
}

/** The first rule that the beats break; nothing when the tune was conducted well. */
export function judgeConducting(
  beats: readonly ConductBeat[],
  task: ConductTask,
): ConductProblem | undefined {
  if (beats.length < LEAST_BEATS) return 'incomplete'
  const later = beats.slice(1)
  const gaps = later.map(({ t }, index) => t - beats[index].t)
  if (mean(gaps) < FASTEST_SEC) return 'fast'
  return judges[task](
    gaps,
    later.map(({ swing }) => swing),
  )
}
