import { expect, it } from 'vitest'
import { fitNestCamera, flatPositions, nestStonePositions } from './rules'

const ring = {
  stones: [1, 3, 5, 3, 1],
  edges: [
    [0, 1],
    [1, 2],
    [2, 3],
    [3, 4],
    [0, 3],
  ] as [number, number][],
  start: 0,
  goal: 'loop' as const,
}

it('puts the stones in a ring where the level gives no places', () => {
  const [top, right] = nestStonePositions(ring)
  expect(top).toEqual({ x: 50, y: 20 })
  expect(right.x).toBeCloseTo(91.7, 1)
  const places: [number, number][] = [
    [0, 50],
    [100, 50],
  ]
  expect(nestStonePositions({ ...ring, pos: places })[0]).toEqual(top)
  const line = { ...ring, stones: [1, 3], pos: places }
  expect(nestStonePositions(line)).toEqual([
    { x: 0, y: 50 },
    { x: 100, y: 50 },
  ])
  expect(flatPositions(line)).toEqual(nestStonePositions(line))
})

it('finds one camera for all levels, and says when no finger could hit the stones', () => {
  const tablet = fitNestCamera([ring], { w: 736, h: 420 })
  expect(tablet).toMatchObject({ fits: true, tight: false })
  expect(fitNestCamera([ring], { w: 736, h: 300 })).toMatchObject({ camera: { tiltDeg: 54 } })
  expect(fitNestCamera([ring], { w: 200, h: 120 }).fits).toBe(false)
})
