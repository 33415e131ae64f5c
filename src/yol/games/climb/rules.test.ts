import { describe, expect, it } from 'vitest'
import { checkClimbTap, ledgeHeight, planClimbWorld } from './rules'

const mountain = { ledges: [5, 1, 3], route: [1, 5, 3, 1] }

it.each([
  [0, 5, 'ok'],
  [0, 1, 'higher'],
  [1, 5, 'lower'],
  [2, 3, 'lower'],
  [0, 8, 'lower'],
] as const)('from ledge %i the pad %i is %s', (position, pad, verdict) =>
  expect(checkClimbTap(mountain, position, pad)).toBe(verdict),
)

it('ranks ledges by their notes', () => {
  expect([1, 3, 5, 7].map((degree) => ledgeHeight([5, 1, 3], degree))).toEqual([0, 0.5, 1, 0])
  expect(ledgeHeight([3], 3)).toBe(0)
})

describe('the mountain as a world', () => {
  it('leaves a hole before each leap', () => {
    const { stops, gaps, tile } = planClimbWorld(mountain)
    expect(tile).toEqual({ size: 62, height: 22 })
    expect(stops.map(({ base }) => base)).toEqual([0, 96, 48, 0])
    expect(stops.map(({ gx }) => Math.round(gx - stops[0].gx))).toEqual([0, 128, 218, 308])
    expect(gaps).toHaveLength(1)
    expect(gaps[0].x).toBeCloseTo(stops[0].gx + 64)
  })

  it.each([
    [6, 62],
    [8, 56],
    [10, 50],
  ])('makes room for %i ledges', (count, size) => {
    const route = Array.from({ length: count }, (_, index) => (index % 2 ? 3 : 1))
    expect(planClimbWorld({ ledges: [1, 3, 5], route }).tile.size).toBe(size)
  })
})
