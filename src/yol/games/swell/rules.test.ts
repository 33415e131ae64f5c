import { expect, test } from 'vitest'
import { judgeSwellShape, levelToVelocity, type SwellShape, traceToLevels } from './rules'

test.each<[SwellShape, number[], string | undefined]>([
  ['grow', [0.5, 0.6, 0.55, 0.5], 'flat'],
  ['grow', [0.1, 0.4, 0.3, 0.8], undefined],
  ['grow', [0.1, 0.7, 0.4, 0.9], 'shape'],
  ['fade', [0.9, 0.5, 0.2], undefined],
  ['fade', [0.2, 0.5, 0.9], 'shape'],
  ['hill', [0.1, 0.9, 0.4, 0.1], undefined],
  ['hill', [0.9, 0.4, 0.3, 0.1], 'shape'],
  ['hill', [0.1, 0.5, 0.9, 0.8], 'shape'],
  ['echo', [0.9, 0.8, 0.9, 0.3, 0.2, 0.3], undefined],
  ['echo', [0.9, 0.8, 0.5, 0.45, 0.2, 0.3], 'shape'],
])('%s of %j is "%s"', (shape, levels, problem) => {
  expect(judgeSwellShape(levels, shape)).toBe(problem)
})

test('a line has to reach across; what it leaves out at its ends stays as loud', () => {
  const line = (...points: [number, number][]) => points.map(([x, y]) => ({ x, y }))
  expect(traceToLevels(line([0.1, 0.5], [0.6, 0.5]), 4)).toBeUndefined()
  expect(traceToLevels(line([0.3, 1], [0.95, 0]), 4)).toEqual([0, 0, 0.5, 1])
})

test('loudness has its limits', () => {
  expect([-1, 0.5, 2].map(levelToVelocity)).toEqual([32, 76, 120])
})
