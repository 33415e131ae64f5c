import { expect, test } from 'vitest'
import { isTapRunPassed, matchTapsByDegree, meantTaps, wasTooBusy } from './taps'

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
  ['a missed stone stays missed', [[270, 1]], [false, true, false], 0],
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

/** Each touched twice, so much later. */
const twice = (times: number[], afterMs: number) => times.flatMap((ms) => [ms, ms + afterMs])
const slow = [0, 750, 1500]
const quick = [0, 290, 580, 870]
const late = quick.map((ms) => ms + 170)

test.each([
  ['touches on slow stones', slow, slow, slow],
  ['double taps on slow stones', slow, twice(slow, 350), slow],
  ['touches on quick stones', quick, quick, quick],
  ['double taps on quick stones', quick, twice(quick, 110), quick],
  ['touches that are all late', quick, late, late],
])('%s are read as they were meant', (_, stones, touches, meant) => {
  const onPad = (ms: number) => ({ ms, d: 1 })
  const taps = meantTaps(touches.map(onPad), (taps) => {
    const { hits, extras } = matchTapsByDegree(stones.map(onPad), taps, 180)
    return hits - extras
  })
  expect(taps.map(({ ms }) => ms)).toEqual(meant)
})

test.each([
  ['single', [1, 1], 350, 2],
  ['double', [1, 2], 700, 1],
  ['more than double', [1, 2, 3, 3], 300, 2],
])('clicks of a mouse are what the system counts: %s', (_, clicks, afterMs, meant) => {
  const taps = clicks.map((clicks, index) => ({ ms: index * afterMs, d: 1, clicks }))
  expect(meantTaps(taps, (taps) => -taps.length)).toHaveLength(meant)
})

test('drumming on everything does not pass', () => {
  const four = { hit: [true, true, true, false], hits: 3 }
  expect(isTapRunPassed({ ...four, extras: 2 }, 0.75)).toBe(true)
  expect(isTapRunPassed({ ...four, extras: 3 }, 0.75)).toBe(false)
  expect(isTapRunPassed({ hit: [], hits: 0, extras: 0 }, 0.75)).toBe(false)
})

test("a child who met enough is told that it tapped too much, and one who tapped little isn't", () => {
  const four = { hit: [true, true, true, false], hits: 3, extras: 3 }
  expect(wasTooBusy(four, 0.75)).toBe(true)
  expect(wasTooBusy(four, 0.8)).toBe(false)
  expect(wasTooBusy({ ...four, extras: 4 }, 0.8)).toBe(true)
  expect(wasTooBusy({ hit: [false], hits: 0, extras: 0 }, 0.75)).toBe(false)
})
