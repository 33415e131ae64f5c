/*
 * Scores a fixed grid of spots on the land, drops those too near points or segments, and takes the
 * best ones greedily while keeping them apart. Nothing is random, so the same input gives the same
 * props on every render.
 */
import type { FloorRect } from './geometry'
import type { Spot } from './tileGraph'

export interface PropSpec extends Spot {
  kind: 'rock' | 'tuft'
  /** How high it is. */
  px: number
}

/** From x, y to x, y. */
export type Segment = readonly [number, number, number, number]

interface PropWish {
  floor: FloorRect
  /** Where tiles and stations stand. */
  points: readonly Spot[]
  tileSize: number
  /** Paths to keep free. */
  segments?: readonly Segment[]
  keepOut?: number
  only?: PropSpec['kind']
  /** A band of x to leave empty, such as a river. */
  avoidX?: readonly [number, number]
}

const GRID = 30
const EDGE = 26
/**
 * Must not exceed the length of `KINDS`, which is indexed by the order of picking.
 */
const MOST_PROPS = 4
const LEAST_ROOM = 16
const LEAST_DISTANCE = 84
const KINDS = ['rock', 'tuft', 'tuft', 'rock'] as const

/**
 * A length of 100 gives offsets 26 and 56; below 52 there are none.
 */
function gridFrom(start: number, length: number): number[] {
  const count = Math.floor((length - 2 * EDGE) / GRID) + 1
  return Array.from({ length: Math.max(0, count) }, (_, index) => start + EDGE + index * GRID)
}

/**
 * The share is clamped so that the ends count as nearest points; `|| 1` avoids dividing by zero
 * when both ends coincide.
 */
function distanceToSegment({ gx, gy }: Spot, [x0, y0, x1, y1]: Segment): number {
  const dx = x1 - x0
  const dy = y1 - y0
  const along = ((gx - x0) * dx + (gy - y0) * dy) / (dx * dx + dy * dy || 1)
  const share = Math.min(1, Math.max(0, along))
  return Math.hypot(gx - x0 - share * dx, gy - y0 - share * dy)
}

/** Finds up to four places for rocks and grass that are in nobody's way. */
export function placeProps({
  floor,
  points,
  tileSize,
  segments = [],
  keepOut = 0,
  only,
  avoidX,
}: PropWish): PropSpec[] {
  const clearance = 0.75 * tileSize + keepOut
  const isAvoided = (gx: number) => avoidX !== undefined && gx > avoidX[0] && gx < avoidX[1]
  const candidates = gridFrom(floor.x, floor.w)
    .filter((gx) => !isAvoided(gx))
    .flatMap((gx) => gridFrom(floor.y, floor.d).map((gy) => ({ gx, gy })))
    .map((spot) => {
      const { gx, gy } = spot
      // Without points and segments this is Infinity, which the score caps.
      const room = Math.min(
        ...points.map((point) => Math.hypot(point.gx - gx, point.gy - gy) - clearance),
        ...segments.map((segment) => distanceToSegment(spot, segment) - 22),
      )
      const toEdge = Math.min(
        gx - floor.x,
        floor.x + floor.w - gx,
        gy - floor.y,
        floor.y + floor.d - gy,
      )
      // Room beyond 60 earns nothing more, so nearness to an edge then decides: 26 from it scores
      // 47, 56 from it 32.
      return { gx, gy, room, score: Math.min(room, 60) - 0.5 * toEdge }
    })
    .filter(({ room }) => room >= LEAST_ROOM)
    .sort((a, b) => b.score - a.score || a.gy - b.gy || a.gx - b.gx)

  const taken: Spot[] = []
  for (const spot of candidates) {
    const isFree = taken.every(
      ({ gx, gy }) => Math.hypot(gx - spot.gx, gy - spot.gy) >= LEAST_DISTANCE,
    )
    if (isFree && taken.length < MOST_PROPS) taken.push(spot)
  }
  // The shifts, at most 4 across and 3 in depth, hide the grid. They come after the distance
  // check, so two props may end up slightly closer than 84.
  return taken.map(({ gx, gy }, index) => {
    const kind = only ?? KINDS[index]!
    return {
      kind,
      gx: gx + ((7 * index + 3) % 9) - 4,
      gy: gy + ((5 * index + 2) % 7) - 3,
      px: (kind === 'rock' ? 24 : 22) - (index % 2 ? 3 : 0),
    }
  })
}
