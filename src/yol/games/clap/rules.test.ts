import { expect, test } from 'vitest'
import { clapOnsetsMs, clapTolerance, compareClaps, turnEndsAfterMs } from './rules'

const onsets = clapOnsetsMs([1, 1, 2, -2, 1], 0.25)

test('a rhythm counts from its first clap', () => {
  expect(onsets).toEqual([0, 250, 500, 1500])
  expect(clapOnsetsMs([-2, 2, 2], 0.25)).toEqual([0, 500])
})

test('quick claps must be more exact, but never more than a hand can be', () => {
  expect(clapTolerance(onsets, 280)).toBe(125)
  expect(clapTolerance([0, 100], 280)).toBe(110)
})

test.each([
  [[9000, 9260, 9490, 10510], false, 'ok'],
  [[0, 200, 500, 1500], true, 'ok'],
  [[0, 125, 625, 1500], false, 'ok'],
  [[0, 125, 625, 1500], true, 'timing'],
  [[0, 250, 700, 1500], false, 'timing'],
  [[0, 250, 500], false, 'few'],
  [[0, 250, 500, 1000, 1500], false, 'many'],
])('claps at %j, by microphone: %s, are "%s"', (taps, isStrict, verdict) => {
  expect(compareClaps(taps, onsets, 125, isStrict)).toBe(verdict)
})

test('a turn waits for the longest gap of its rhythm', () => {
  expect(turnEndsAfterMs(5, onsets, 125, false)).toBe(0)
  expect(turnEndsAfterMs(4, onsets, 125, false)).toBe(450)
  expect(turnEndsAfterMs(4, onsets, 125, true)).toBe(1125)
  expect(turnEndsAfterMs(3, onsets, 125, false)).toBe(2600)
  const slow = clapOnsetsMs([4, -4, 2], 0.375)
  expect(turnEndsAfterMs(1, slow, 280, false)).toBe(3280)
})
