import { type Camera, defaultCamera, projectPoint, worldFloor } from './geometry'

export const actorTileRatio = 1.15
/** How large a house beside Zunu on one tile is. */
export const markerTileRatio = 0.5

const PICTURE = { w: 850, h: 900 }

export function actorWidth(tileSize: number): number {
  return Math.round(tileSize * actorTileRatio)
}

/** How high Zunu is on the screen when he stands on a tile of this size. */
export function actorHeight(tileSize: number): number {
  return Math.round((tileSize * actorTileRatio * PICTURE.h) / PICTURE.w)
}

function roundedBetween(value: number, low: number, high: number): number {
  return Math.round(Math.min(high, Math.max(low, value)))
}

/** How long a move of this distance takes, and how high its arc is. */
export function moveTiming(distance: number): { ms: number; arc: number } {
  return {
    ms: roundedBetween(340 + 0.8 * distance, 380, 720),
    arc: roundedBetween(22 + 0.14 * distance, 26, 46),
  }
}

interface Place {
  gx: number
  gy: number
  /** The height of the tile's top. */
  z: number
  size: number
}

interface Offset {
  dx: number
  dy: number
}

interface SharedTile {
  actor: Offset
  marker: Offset
  /** The share of the marker that Zunu hides. */
  overlap: number
  /** Whether so much is hidden that only the outline of the marker is drawn. */
  ghost: boolean
}

const HERE: Offset = { dx: 0, dy: 0 }
const MARKER_PLACES = [
  [-0.3, -0.3],
  [0.3, -0.3],
  [0, -0.34],
] as const
const GHOST_OVERLAP = 0.3

/** Where Zunu and a marker stand on one tile so that he hides as little of it as possible. */
export function placeMarkerBesideActor(
  { gx, gy, z, size }: Place,
  hasMarker: boolean,
  camera: Camera = defaultCamera,
  floor = worldFloor,
): SharedTile {
  if (!hasMarker) return { actor: HERE, marker: HERE, overlap: 0, ghost: false }
  const standing = ({ dx, dy }: Offset, width: number, height: number) => {
    const foot = projectPoint({ x: gx + dx, y: gy + dy, z }, camera, floor)
    return {
      left: foot.x - (width * foot.k) / 2,
      right: foot.x + (width * foot.k) / 2,
      top: foot.y - height * foot.k,
      bottom: foot.y,
    }
  }
  const actor = standing(
    HERE,
    0.86 * actorTileRatio * size,
    (0.96 * actorTileRatio * size * PICTURE.h) / PICTURE.w,
  )
  const side = markerTileRatio * size
  let best: SharedTile | undefined
  for (const [x, y] of MARKER_PLACES) {
    const offset = { dx: x * size, dy: y * size }
    const marker = standing(offset, side, side)
    const width = Math.min(actor.right, marker.right) - Math.max(actor.left, marker.left)
    const height = Math.min(actor.bottom, marker.bottom) - Math.max(actor.top, marker.top)
    const area = (marker.right - marker.left) * (marker.bottom - marker.top)
    const overlap = area > 0 ? (Math.max(0, width) * Math.max(0, height)) / area : 0
    if (!best || overlap < best.overlap - 0.000001)
      best = { actor: HERE, marker: offset, overlap, ghost: overlap > GHOST_OVERLAP }
  }
  return best!
}
