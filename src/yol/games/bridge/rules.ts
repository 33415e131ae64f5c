import {
  type BridgeLevel,
  type BridgePlace,
  bridgeLayout,
  DEFAULT_PILLARS,
  seededRandom,
} from '@tuvo/lessons'
import {
  actorHeight,
  type CameraChoice,
  defaultCamera,
  depthForScreenHeight,
  type FloorRect,
  fitCamera,
  fitFloorView,
  hitBoxesFit,
  type River,
  type Size,
  type Spot,
  sceneScale,
  seenTile,
  type TileFace,
  tileHeightRatio,
  tileHitBoxes,
  type View,
} from '../../dunya'
import { type Slots, shuffle } from '../../kit'

const DEFAULT_SEED = 4

/** One place of the bridge: a pillar, or a gap with its number. */
export interface BridgeStop extends BridgePlace {
  /** Counts the gaps; nothing for a pillar. */
  gap?: number
}

export function bridgeStops({ pillars = DEFAULT_PILLARS, dir }: BridgeLevel): BridgeStop[] {
  let gaps = 0
  return bridgeLayout(pillars, dir).map((place) =>
    place.kind === 'slot' ? { ...place, gap: gaps++ } : place,
  )
}

/** The stones to choose from, in the order in which they lie. */
export function bridgeTray(level: BridgeLevel): number[] {
  const gaps = bridgeStops(level).flatMap(({ gap, d }) => (gap === undefined ? [] : [d]))
  return shuffle([...gaps, ...(level.decoys ?? [])], seededRandom(level.seed ?? DEFAULT_SEED))
}

/** Whether each gap holds the stone whose note lies between its neighbours. */
export function isBridgeWhole(stops: readonly BridgeStop[], laid: Slots<number>): boolean {
  return stops.every(({ gap, d }) => gap === undefined || laid[gap] === d)
}

/** Zunu goes there and back again: the stop he stands on at each note of his walk. */
export function stopOfWalk(note: number, stopCount: number): number {
  return note < stopCount ? note : 2 * (stopCount - 1) - note
}

/** How high the pillars stand in the water. */
export const PILLAR_BASE = 30

export interface BridgePlan extends View {
  spots: Spot[]
  /** Where the gaps are seen, by their numbers. */
  gaps: TileFace[]
  tile: { size: number; height: number }
  /** The height of the tiles' tops. */
  z: number
  floor: FloorRect
  river: River
}

function spacingOf(stopCount: number): number {
  if (stopCount <= 5) return 88
  return stopCount <= 7 ? 80 : 74
}

/** Lays the bridge over a river, from the left to the right. */
export function planBridge(
  stops: readonly BridgeStop[],
  { camera, tight }: CameraChoice = { camera: defaultCamera, tight: false },
): BridgePlan {
  const spacing = spacingOf(stops.length)
  const size = Math.round(0.8 * spacing)
  const height = Math.round(size * tileHeightRatio)
  const z = PILLAR_BASE + height
  const spots = stops.map((_, index) => {
    const step = index - (stops.length - 1) / 2
    return { gx: 310 + step * spacing, gy: 220 + step * 9 }
  })
  const first = spots[0]
  const last = spots[spots.length - 1]
  const floor = {
    x: first.gx - 1.35 * size,
    y: first.gy - 1.15 * size,
    w: last.gx - first.gx + 2.7 * size,
    d: last.gy - first.gy + 3 * size,
  }
  const headroom = depthForScreenHeight(actorHeight(size))
  const heads = spots.map(({ gx, gy }) => ({ x: gx, y: gy, z: z + headroom }))
  const view = fitFloorView(floor, heads, camera, tight)
  return {
    ...view,
    spots,
    gaps: spots
      .filter((_, index) => stops[index].gap !== undefined)
      .map((spot) => seenTile(spot, size, z, { camera, pan: view.pan })),
    tile: { size, height },
    z,
    floor,
    river: {
      x: first.gx + 0.55 * size - floor.x,
      w: last.gx - first.gx - 1.1 * size,
    },
  }
}

/** One camera under which the gaps of every level can be touched. */
export function fitBridgeCamera(levels: readonly BridgeLevel[], box: Size) {
  return fitCamera(box, (choice) =>
    levels.every((level) => {
      const { content, gaps } = planBridge(bridgeStops(level), choice)
      const scale = sceneScale(box.w, box.h, content)
      return hitBoxesFit(tileHitBoxes(gaps, scale), scale)
    }),
  )
}
