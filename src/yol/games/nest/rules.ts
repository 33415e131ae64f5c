import type { NestLevel } from '@tuvo/lessons'
import {
  type CameraChoice,
  fitCamera,
  hitBoxesFit,
  layoutTileGraph,
  type Size,
  sceneScale,
  type TileGraphLayout,
  tileHitBoxes,
} from '../../dunya'

/** Where the ring of stones begins, in degrees, and how high its map is drawn. */
const rings: Record<number, { height: number; startDeg: number }> = {
  4: { height: 160, startDeg: -90 },
  5: { height: 160, startDeg: -90 },
  6: { height: 160, startDeg: -74 },
  7: { height: 208, startDeg: -84 },
  8: { height: 160, startDeg: -90 },
  9: { height: 248, startDeg: -90 },
}

const RING_WIDTH = 520
const STONE_REACH = 32

interface Position {
  /** In percent of the map. */
  x: number
  y: number
}

/** The places that the level gives its stones, or a ring. */
export function nestStonePositions({ stones, pos }: NestLevel): Position[] {
  if (pos?.length === stones.length) return pos.map(([x, y]) => ({ x, y }))
  const count = stones.length
  const { height, startDeg } = rings[Math.min(9, Math.max(4, count))]!
  const reachOf = (length: number) => ((length / 2 - STONE_REACH) / length) * 100
  return stones.map((_, index) => {
    const angle = ((startDeg + (index * 360) / count) * Math.PI) / 180
    return {
      x: 50 + reachOf(RING_WIDTH) * Math.cos(angle),
      y: 50 + reachOf(height) * Math.sin(angle),
    }
  })
}

/** The same places, spread over the whole of a flat map. */
export function flatPositions(level: NestLevel): Position[] {
  const positions = nestStonePositions(level)
  const spread = (values: number[]) => {
    const low = Math.min(...values)
    const width = Math.max(...values) - low
    return values.map((value) => (width > 0 ? ((value - low) / width) * 100 : 50))
  }
  const xs = spread(positions.map(({ x }) => x))
  const ys = spread(positions.map(({ y }) => y))
  return positions.map((_, index) => ({ x: xs[index]!, y: ys[index]! }))
}

export function planNestWorld(level: NestLevel, { camera, tight }: CameraChoice): TileGraphLayout {
  return layoutTileGraph(nestStonePositions(level), level.edges, camera, { tight })
}

/** One camera under which the stones of every level can be touched. */
export function fitNestCamera(levels: readonly NestLevel[], box: Size) {
  return fitCamera(box, (choice) =>
    levels.every((level) => {
      const { content, tiles } = planNestWorld(level, choice)
      const scale = sceneScale(box.w, box.h, content)
      return hitBoxesFit(tileHitBoxes(tiles, scale), scale)
    }),
  )
}
