import { expect, test } from 'vitest'
import { changeZones, isBeside, matchStartBpm, rightCard } from './rules'

test('the lever begins outside every tolerance', () => {
  expect([120, 100, 140].map(matchStartBpm)).toEqual([72, 160, 84])
})

test('a tempo is beside another within its share of it', () => {
  expect([105, 106, 134, 135].map((bpm) => isBeside(bpm, 120))).toEqual([false, true, true, false])
})

test('the zones keep clear of the start, and within the lever', () => {
  const written = (...zone: Parameters<typeof changeZones>) =>
    changeZones(...zone).map(({ way, min, max }) => `${way} ${min}-${max}`)
  expect(written(100, 'faster-slower')).toEqual(['faster 130-200', 'slower 40-77'])
  expect(written(160, 'slower-faster')).toEqual(['slower 40-123', 'faster 190-200'])
})

test('one of two tunes is the faster', () => {
  expect(rightCard([100, 160], 'faster')).toBe(1)
  expect(rightCard([100, 160], 'slower')).toBe(0)
  expect(rightCard([100, 100], 'faster')).toBe(-1)
})
