import { type ClimbLevel, climbMoves, stepClass } from '@tuvo/lessons'
import {
  actorHeight,
  depthForScreenHeight,
  type FloorRect,
  fitFloorView,
  type Spot,
  tileHeightRatio,
  type View,
} from '../../dunya'

/** Whether a pad leads on to the next ledge, or where that ledge lies. */
export function checkClimbTap(
  { ledges, route }: ClimbLevel,
  position: number,
  played: number,
): 'ok' | 'higher' | 'lower' {
  const next = route[position + 1]!
  if (played === next) return 'ok'
  return stepClass(played, next, ledges).toLowerCase().endsWith('up') ? 'higher' : 'lower'
}

/** How high a ledge is, from 0 for the lowest to 1. */
export function ledgeHeight(ledges: readonly number[], degree: number): number {
  const steps = [...new Set(ledges)].sort((a, b) => a - b)
  return Math.max(0, steps.indexOf(degree)) / Math.max(1, steps.length - 1)
}

export function leapsOf({ route, ledges }: ClimbLevel): boolean[] {
  return [false, ...climbMoves(route, ledges).map(({ kind }) => kind === 'leap')]
}

const HIGHEST_COLUMN = 96
const MIDDLE = 310

/** One ledge of the route, on a column as high as its note. */
export interface ClimbStop extends Spot {
  degree: number
  base: number
  /** The height of its top. */
  z: number
  isLeap: boolean
}

export interface ClimbPlan extends View {
  tile: { size: number; height: number }
  stops: ClimbStop[]
  gaps: { x: number; y: number; w: number; d: number }[]
  floor: FloorRect
}

function climbTileSize(ledgeCount: number): number {
  if (ledgeCount <= 6) return 62
  return ledgeCount <= 8 ? 56 : 50
}

/** Lays the route out in one row, with a hole in the ground before each leap. */
export function planClimbWorld(level: ClimbLevel): ClimbPlan {
  const { route, ledges } = level
  const size = climbTileSize(route.length)
  const height = Math.round(size * tileHeightRatio)
  const spacing = Math.round(size * 1.45)
  const leaps = leapsOf(level)
  const runUp = Math.round(spacing * 0.42)
  const gy = 220 - size * 0.3
  const steps = route.map((_, index) => (index ? spacing + (leaps[index] ? runUp : 0) : 0))
  const sumTo = (index: number) => steps.slice(0, index + 1).reduce((sum, step) => sum + step, 0)
  const start = MIDDLE - sumTo(route.length - 1) / 2
  const stops = route.map((degree, index) => {
    const base = Math.round(ledgeHeight(ledges, degree) * HIGHEST_COLUMN)
    const isLeap = leaps[index]!
    return { degree, gx: start + sumTo(index), gy, base, z: base + height, isLeap }
  })
  const first = stops[0]!.gx
  const last = stops[stops.length - 1]!.gx
  const floor = {
    x: first - size,
    y: gy - 0.95 * size,
    w: last - first + 2 * size,
    d: 2.3 * size,
  }
  const heads = stops.map(({ gx, z }) => ({
    x: gx,
    y: gy,
    z: z + depthForScreenHeight(actorHeight(size)),
  }))
  return {
    ...fitFloorView(floor, heads, undefined, true),
    tile: { size, height },
    stops,
    floor,
    gaps: stops.flatMap(({ gx, isLeap }, index) => {
      const before = stops[index - 1]
      if (!isLeap || !before) return []
      const w = gx - before.gx - 0.9 * size
      return [{ x: (gx + before.gx) / 2, y: gy, w, d: 0.95 * size }]
    }),
  }
}
