import {
  type Box,
  boundsOf,
  type Camera,
  defaultCamera,
  type FloorRect,
  landCorners,
  pannedFloor,
  projectPoint,
  radians,
  type View,
  viewOf,
  worldFloor,
} from './geometry'
import { actorHeight } from './motion'

export const tileHeightRatio = 0.36

const EDGE_MARGIN = 44
const LEAST_DISTANCE = 72
const SPREADING_PASSES = 80

/** A place of the ground where something stands. */
export interface Spot {
  gx: number
  gy: number
}

/** The top of a tile as it is seen: its middle, and the box around it. */
export interface TileFace {
  sx: number
  sy: number
  face: Box
}

export interface PlacedTile extends Spot, TileFace {
  index: number
}

export interface Plank extends Spot {
  key: string
  a: number
  b: number
  length: number
  angleDeg: number
}

export interface TileGraphLayout extends View {
  floor: FloorRect
  tile: { size: number; height: number }
  tiles: PlacedTile[]
  planks: Plank[]
}

export type Edge = readonly [number, number]

export function plankKey(a: number, b: number): string {
  return `${Math.min(a, b)}-${Math.max(a, b)}`
}

function clamp(value: number, low: number, high: number): number {
  return Math.min(high, Math.max(low, value))
}

/** Moves tiles apart until each can be touched, as they are seen by the camera. */
export function spreadTiles(tiles: readonly Spot[], camera = defaultCamera): Spot[] {
  const shortening = Math.cos(radians(camera.tiltDeg))
  const spots = tiles.map(({ gx, gy }) => ({ x: gx, y: gy * shortening }))
  const keepInside = (spot: { x: number; y: number }) => {
    spot.x = clamp(spot.x, EDGE_MARGIN, worldFloor.w - EDGE_MARGIN)
    spot.y = clamp(spot.y, EDGE_MARGIN * shortening, (worldFloor.d - EDGE_MARGIN) * shortening)
  }
  const pushApart = (one: { x: number; y: number }, other: { x: number; y: number }) => {
    const dx = Math.abs(other.x - one.x)
    const dy = Math.abs(other.y - one.y)
    const shortfall = LEAST_DISTANCE - Math.max(dx, dy)
    if (shortfall <= 0.01) return false
    const axis = dx >= dy ? 'x' : 'y'
    const push = (other[axis] >= one[axis] ? 1 : -1) * (shortfall / 2 + 0.5)
    one[axis] -= push
    other[axis] += push
    keepInside(one)
    keepInside(other)
    return true
  }
  for (let pass = 0; pass < SPREADING_PASSES; pass++) {
    let hasMoved = false
    for (const [index, one] of spots.entries())
      for (const other of spots.slice(index + 1)) hasMoved = pushApart(one, other) || hasMoved
    if (!hasMoved) break
  }
  return spots.map(({ x, y }) => ({ gx: x, gy: y / shortening }))
}

function nearestDistance(spots: readonly Spot[]): number {
  const distances = spots.flatMap((one, index) =>
    spots.slice(index + 1).map((other) => Math.hypot(other.gx - one.gx, other.gy - one.gy)),
  )
  return Math.min(Number.POSITIVE_INFINITY, ...distances)
}

/** The land under tiles, with so much room around their middles. */
function landAround(spots: readonly Spot[], margin: number): FloorRect {
  const xs = spots.map(({ gx }) => gx)
  const ys = spots.map(({ gy }) => gy)
  const x = Math.max(0, Math.min(...xs) - margin)
  const y = Math.max(0, Math.min(...ys) - margin)
  return {
    x,
    y,
    w: Math.max(1, Math.min(worldFloor.w, Math.max(...xs) + margin) - x),
    d: Math.max(1, Math.min(worldFloor.d, Math.max(...ys) + margin) - y),
  }
}

/** The box in which the top of a tile is seen. */
export function tileFaceBox(
  { gx, gy }: Spot,
  size: number,
  z: number,
  camera = defaultCamera,
  floor = worldFloor,
): Box {
  const half = size / 2
  const corners = [-half, half].flatMap((dx) => [-half, half].map((dy) => [dx, dy] as const))
  return boundsOf(
    corners.map(([dx, dy]) => projectPoint({ x: gx + dx, y: gy + dy, z }, camera, floor)),
  )
}

/** Where the top of a tile is seen under a panned camera. */
export function seenTile(
  spot: Spot,
  size: number,
  z: number,
  { camera, pan }: { camera: Camera; pan: View['pan'] },
): TileFace {
  const floor = pannedFloor(pan)
  const middle = projectPoint({ x: spot.gx, y: spot.gy, z }, camera, floor)
  return { sx: middle.x, sy: middle.y, face: tileFaceBox(spot, size, z, camera, floor) }
}

/** Lays out tiles that are given in percent of the ground, and the planks between them. */
export function layoutTileGraph(
  nodes: readonly { x: number; y: number }[],
  edges: readonly Edge[],
  camera = defaultCamera,
  { tight = false } = {},
): TileGraphLayout {
  const spots = spreadTiles(
    nodes.map(({ x, y }) => ({
      gx: EDGE_MARGIN + (x / 100) * (worldFloor.w - 2 * EDGE_MARGIN),
      gy: EDGE_MARGIN + (y / 100) * (worldFloor.d - 2 * EDGE_MARGIN),
    })),
    camera,
  )
  const size = Math.round(clamp(0.8 * nearestDistance(spots), 56, 76))
  const height = Math.round(size * tileHeightRatio)
  const floor = landAround(spots, size * (tight ? 0.58 : 0.75))
  const land = boundsOf(landCorners(floor).map((point) => projectPoint(point, camera)))
  const headroom = actorHeight(size) + 46
  const farthest = Math.min(...spots.map(({ gy }) => gy))
  const head = projectPoint({ x: 310, y: farthest, z: height + headroom }, camera)
  const top = Math.min(head.y - 0.05 * headroom, land.y)
  const seen = { x: land.x, y: top, w: land.w, h: land.y + land.h - top }
  const view = tight ? viewOf(seen, 30, 20) : viewOf(seen, 56, 44)
  const looking = { camera, pan: view.pan }
  return {
    ...view,
    floor,
    tile: { size, height },
    tiles: spots.map((spot, index) => ({
      ...spot,
      ...seenTile(spot, size, height, looking),
      index,
    })),
    planks: edges.flatMap(([a, b]) => {
      const from = spots[a]
      const to = spots[b]
      return from && to ? [{ key: plankKey(a, b), a, b, ...plankBetween(from, to) }] : []
    }),
  }
}

/** Where a plank from one spot to another lies. */
export function plankBetween(from: Spot, to: Spot) {
  const dx = to.gx - from.gx
  const dy = to.gy - from.gy
  return {
    gx: from.gx + dx / 2,
    gy: from.gy + dy / 2,
    length: Math.hypot(dx, dy),
    angleDeg: (Math.atan2(dy, dx) * 180) / Math.PI,
  }
}

/** A square touch field over each tile, as large as its neighbours leave room. */
export function tileHitBoxes(tiles: readonly TileFace[], scale: number, least = 60): Box[] {
  return tiles.map((tile) => {
    const distances = tiles
      .filter((other) => other !== tile)
      .map((other) => Math.max(Math.abs(other.sx - tile.sx), Math.abs(other.sy - tile.sy)))
    const wanted = Math.max(tile.face.w, tile.face.h, least / Math.max(scale, 0.05))
    const side = Math.min(wanted, ...distances.map((distance) => distance - 0.5))
    return { x: tile.sx - side / 2, y: tile.sy - side / 2, w: side, h: side }
  })
}

/** Whether every touch field is large enough on the screen. */
export function hitBoxesFit(boxes: readonly Box[], scale: number, least = 56): boolean {
  return boxes.every(({ w, h }) => Math.min(w, h) * scale >= least - 0.01)
}
