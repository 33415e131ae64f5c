import { describe, expect, it } from 'vitest'
import {
  cameraWithTilt,
  depthForScreenHeight,
  fitFloorView,
  floorPointOnScreen,
  floorXForScreenX,
  projectPoint,
  sceneScale,
} from './geometry'
import { moveTiming, placeMarkerBesideActor } from './motion'
import { placeProps } from './props'
import { hitBoxesFit, layoutTileGraph, spreadTiles, tileHitBoxes } from './tileGraph'

describe('the camera', () => {
  it.each([
    [{ x: 310, y: 220 }, [329, 250, 1]],
    [{ x: 310, y: 220, z: 23 }, [328.8, 233, 1.01]],
    [{ x: 0, y: 0 }, [16, 139]],
    [{ x: 620, y: 0 }, [581, 89]],
    [{ x: 0, y: 440 }, [16, 450]],
    [{ x: 620, y: 440 }, [691, 378]],
  ])('sees %o at %o', (point, [x, y, k]) => {
    const seen = projectPoint(point)
    expect(Math.abs(seen.x - x!)).toBeLessThan(0.6)
    expect(Math.abs(seen.y - y!)).toBeLessThan(0.6)
    if (k) expect(seen.k).toBeCloseTo(k, 2)
  })

  it.each([
    [1412, 972, 2],
    [5000, 5000, 2.2],
    [0, 300, 1],
  ])('draws a canvas in %i × %i at %d', (w, h, scale) => expect(sceneScale(w, h)).toBe(scale))

  it('finds the ground under a point of the picture', () => {
    const place = { y: 260, z: 16, pan: { dx: 24, dy: -10 } }
    const x = floorXForScreenX(200, place)
    expect(floorPointOnScreen({ x, ...place }, place.pan).x).toBeCloseTo(200, 6)
  })

  it('leaves less air around a world when room is short', () => {
    const floor = { x: 100, y: 100, w: 400, d: 200 }
    const loose = fitFloorView(floor, [])
    const tight = fitFloorView(floor, [], undefined, true)
    expect(loose.content.w - tight.content.w).toBeCloseTo(26)
    expect(loose.content.h - tight.content.h).toBeCloseTo(24)
    const tall = fitFloorView(floor, [{ x: 300, y: 150, z: depthForScreenHeight(200) }])
    expect(tall.content.h).toBeGreaterThan(loose.content.h)
  })
})

describe('tiles', () => {
  it('are moved apart until each can be touched', () => {
    const spots = spreadTiles([
      { gx: 310, gy: 220 },
      { gx: 310, gy: 220 },
    ])
    expect(spots.map(({ gx, gy }) => [gx, Math.round(gy)])).toEqual([
      [273.5, 220],
      [346.5, 220],
    ])
    const { tile } = layoutTileGraph(
      [
        { x: 50, y: 50 },
        { x: 50, y: 50 },
      ],
      [],
    )
    expect(tile).toEqual({ size: 58, height: 21 })
  })

  it('lie on land that fits around them', () => {
    const nodes = [
      { x: 0, y: 50 },
      { x: 100, y: 50 },
      { x: 50, y: 0 },
    ]
    const layout = layoutTileGraph(nodes, [
      [2, 0],
      [0, 7],
    ])
    expect(layout).toMatchObject({
      tile: { size: 76, height: 27 },
      floor: { x: 0, y: 0, w: 620, d: 277 },
      pan: { dx: 22, dy: 64 },
    })
    expect(layout.content.w).toBeCloseTo(685.8, 1)
    expect(layout.content.h).toBeCloseTo(392.2, 1)
    expect(layout.tiles[0]!.sx).toBeCloseTo(80.7, 1)
    expect(layout.tiles[0]!.sy).toBeCloseTo(321.3, 1)
    expect(layout.planks.map(({ key }) => key)).toEqual(['0-2'])
    expect(layout.planks[0]!.angleDeg).toBeCloseTo(146.5, 1)
  })

  it('get touch fields that never reach a neighbour', () => {
    const tile = (sx: number) => ({ sx, sy: 100, face: { x: 0, y: 0, w: 50, h: 40 } })
    expect(tileHitBoxes([tile(100)], 0.5)[0]).toMatchObject({ w: 120, h: 120 })
    expect(tileHitBoxes([tile(100), tile(140)], 1).map(({ w }) => w)).toEqual([39.5, 39.5])
    const side = (w: number) => [{ x: 0, y: 0, w, h: w }]
    expect(hitBoxesFit(side(55.995), 1)).toBe(true)
    expect(hitBoxesFit(side(55.98), 1)).toBe(false)
  })
})

describe('what stands on the land', () => {
  const floor = { x: 0, y: 0, w: 620, d: 440 }

  it('keeps off the tiles, the paths and each other', () => {
    const props = placeProps({
      floor,
      points: [{ gx: 310, gy: 220 }],
      segments: [[310, 220, 310, 0]],
      tileSize: 60,
    })
    expect(props.map(({ kind, px }) => [kind, px])).toEqual([
      ['rock', 24],
      ['tuft', 19],
      ['tuft', 22],
      ['rock', 21],
    ])
    for (const { gx, gy } of props) expect(Math.hypot(gx - 310, gy - 220)).toBeGreaterThan(55)
    expect(placeProps({ floor: { ...floor, d: 50 }, points: [], tileSize: 60 })).toEqual([])
    const besideRiver = placeProps({ floor, points: [], tileSize: 60, avoidX: [60, 560] })
    expect(besideRiver.every(({ gx }) => gx < 64 || gx > 556)).toBe(true)
  })

  it('leaves the home in sight beside Zunu', () => {
    const tile = { gx: 310, gy: 220, z: 23, size: 64 }
    expect(placeMarkerBesideActor(tile, false)).toMatchObject({ overlap: 0, ghost: false })
    const shared = placeMarkerBesideActor(tile, true)
    expect(shared.marker.dy).toBeLessThan(0)
    const steep = placeMarkerBesideActor(tile, true, cameraWithTilt(34))
    expect(steep.ghost).toBe(steep.overlap > 0.3)
  })

  it.each([
    [0, 380, 26],
    [50, 380, 29],
    [100, 420, 36],
    [200, 500, 46],
    [475, 720, 46],
  ])('moves %i pixels in %i ms', (distance, ms, arc) =>
    expect(moveTiming(distance)).toEqual({ ms, arc }),
  )
})
