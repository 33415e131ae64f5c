import type { GameConfig } from '../../kit'

export type GlideTask = GameConfig<'glide'>['task']
export type GlideProblem = 'none' | 'start' | 'steps' | 'skipped' | 'short' | 'long' | 'shape'

/** How far the finger must come into a neighbouring stone, so that a tremble plays none. */
const MARGIN = 0.2

/** The stone under the finger: x is 0 to 1 along a row of `count` stones. */
export function glideBand(previous: number | undefined, x: number, count: number): number {
  const at = Math.min(0.9999, Math.max(0, x)) * count
  const band = Math.floor(at)
  if (previous === undefined || Math.abs(band - previous) !== 1) return band
  const isInside = band > previous ? at >= band + MARGIN : at <= previous - MARGIN
  return isInside ? band : previous
}

/** All stones that the finger has passed since the previous one: a fast slide leaves none out. */
export function bandsBetween(previous: number | undefined, band: number): number[] {
  if (previous === undefined) return [band]
  const way = Math.sign(band - previous)
  return Array.from({ length: Math.abs(band - previous) }, (_, i) => previous + way * (i + 1))
}

const beginsWith = (list: readonly number[], beginning: readonly number[]) =>
  beginning.every((degree, index) => list[index] === degree)

/** The first thing that differs from the route; nothing when it was played. */
export function judgeGlide(
  played: readonly number[],
  route: readonly number[],
  stones: readonly number[],
  task: GlideTask,
): GlideProblem | undefined {
  const way = played.filter((degree, index) => degree !== played[index - 1])
  if (way.length === 0) return 'none'
  if (way.join() === route.join()) return undefined
  if (way[0] !== route[0]) return 'start'
  const strides = way
    .slice(1)
    .map((degree, index) => Math.abs(stones.indexOf(degree) - stones.indexOf(way[index])))
  if (task === 'skip' && strides.includes(1)) return 'steps'
  if (task !== 'skip' && strides.some((stride) => stride > 1)) return 'skipped'
  if (way.length < route.length && beginsWith(route, way)) return 'short'
  if (way.length > route.length && beginsWith(way, route)) return 'long'
  return 'shape'
}
