import { expect, it } from 'vitest'
import {
  bridgeStops,
  bridgeTray,
  fitBridgeCamera,
  isBridgeWhole,
  planBridge,
  stopOfWalk,
} from './rules'

it('counts the gaps from the left, whichever way the bridge leads', () => {
  expect(bridgeStops({}).map(({ d, gap }) => [d, gap])).toEqual([
    [1, undefined],
    [2, 0],
    [3, undefined],
    [4, 1],
    [5, undefined],
  ])
  const down = bridgeStops({ dir: 'down' })
  expect(down.map(({ d }) => d)).toEqual([5, 4, 3, 2, 1])
  expect(isBridgeWhole(down, [4, 2])).toBe(true)
  expect(isBridgeWhole(down, [2, 4])).toBe(false)
  expect(isBridgeWhole(down, [4, undefined])).toBe(false)
})

it('lays out the same stones for the same seed', () => {
  const level = { pillars: [2, 5], decoys: [1], seed: 9 }
  expect([...bridgeTray(level)].sort()).toEqual([1, 3, 4])
  expect(bridgeTray(level)).toEqual(bridgeTray(level))
})

it('leads Zunu there and back again', () => {
  expect([0, 1, 2, 3, 4].map((note) => stopOfWalk(note, 3))).toEqual([0, 1, 2, 1, 0])
})

it.each([
  [[1, 3], 88, 70],
  [[1, 6], 80, 64],
  [[1, 8], 74, 59],
])('gives pillars %j their distance', (pillars, distance, size) => {
  const { spots, tile } = planBridge(bridgeStops({ pillars }))
  expect(spots[1].gx - spots[0].gx).toBeCloseTo(distance)
  expect(tile.size).toBe(size)
})

it('is flat where a finger could not hit the gaps', () => {
  expect(fitBridgeCamera([{}], { w: 736, h: 300 }).fits).toBe(true)
  expect(fitBridgeCamera([{}, { pillars: [1, 8] }], { w: 358, h: 300 }).fits).toBe(false)
})
