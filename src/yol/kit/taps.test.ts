import { expect, test } from 'vitest'
import { isTapRunPassed, matchTapsByDegree, matchTouchesByDegree, wasTooBusy } from './taps'

const targets = [
  { ms: 0, d: 1 },
  { ms: 500, d: 1 },
  { ms: 1000, d: 3 },
]

test.each([
  [
    'each takes the nearest of its colour',
    [
      [10, 1],
      [490, 1],
      [700, 3],
    ],
    [true, true, false],
    1,
  ],
  ['halfway takes the earlier', [[250, 1]], [true, false, false], 0],
  [
    'the limit belongs to the window',
    [
      [750, 1],
      [1251, 3],
    ],
    [false, true, false],
    1,
  ],
  [
    'a second touch of the same stone is one too many',
    [
      [0, 1],
      [20, 1],
      [1000, 8],
    ],
    [true, false, false],
    2,
  ],
] as [string, [number, number][], boolean[], number][])('%s', (_, taps, hit, extras) => {
  const match = matchTapsByDegree(
    targets,
    taps.map(([ms, d]) => ({ ms, d })),
    250,
  )
  expect(match).toMatchObject({ hit, hits: hit.filter(Boolean).length, extras })
})

test.each([
  ['each stone touched twice', [0, 130, 500, 630, 1000, 1130], 3, 0],
  ['a stone touched three times', [0, 100, 200], 1, 1],
  ['touched again after a while', [0, 310, 320], 2, 0],
  ['touched where nothing falls', [1400, 1500], 0, 2],
])('%s', (_, times, hits, extras) => {
  const taps = times.map((ms) => ({ ms, d: ms < 900 ? 1 : 3 }))
  expect(matchTouchesByDegree(targets, taps, 250)).toMatchObject({ hits, extras })
})

test('drumming on everything does not pass', () => {
  const four = { hit: [true, true, true, false], hits: 3 }
  expect(isTapRunPassed({ ...four, extras: 2 }, 0.75)).toBe(true)
  expect(isTapRunPassed({ ...four, extras: 3 }, 0.75)).toBe(false)
  expect(isTapRunPassed({ hit: [], hits: 0, extras: 0 }, 0.75)).toBe(false)
})

test('whoever met enough is told of its many taps, and nobody else who made few', () => {
  const four = { hit: [true, true, true, false], hits: 3, extras: 3 }
  expect(wasTooBusy(four, 0.75)).toBe(true)
  expect(wasTooBusy(four, 0.8)).toBe(false)
  expect(wasTooBusy({ ...four, extras: 4 }, 0.8)).toBe(true)
  expect(wasTooBusy({ hit: [false], hits: 0, extras: 0 }, 0.75)).toBe(false)
})
