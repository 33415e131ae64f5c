import type { ApplauseLevel } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import {
  applauseGoals,
  isLoudAfterPress,
  loudRegion,
  scoreApplause,
  weakestPart,
  winsApplause,
} from './rules'

const WINDOW_MS = 300
const BEAT_MS = 900
const targets = [1, 2, 3, 5, 3, 1].map((d, beat) => ({ d, ms: beat * BEAT_MS }))

/** Every note met as far off as the offsets say; nothing for a missed one. */
const playWith = (
  { steady, loud }: Pick<ApplauseLevel, 'steady' | 'loud'>,
  offsets: (number | undefined)[],
  loudFrom = 6,
) => {
  const asked = targets.slice(0, offsets.length)
  const taps = asked.flatMap(({ d, ms }, index) => {
    const offset = offsets[index]
    return offset === undefined ? [] : [{ d, ms: ms + offset, isLoud: index >= loudFrom }]
  })
  return scoreApplause(asked, taps, WINDOW_MS, BEAT_MS, steady, loud)
}
const onTime = [0, 0, 0, 0, 0, 0]

test('stray taps cost half a note each', () => {
  const taps = [...targets, { d: 4, ms: 0 }, { d: 4, ms: 900 }]
  const score = scoreApplause(targets, taps, WINDOW_MS, BEAT_MS)
  expect(score).toMatchObject({ hits: 6, extras: 2 })
  expect(score.meter).toBeCloseTo(0.833, 3)
  const strays = Array.from({ length: 20 }, (_, i) => ({ d: 4, ms: i }))
  expect(scoreApplause(targets, strays, WINDOW_MS, BEAT_MS).meter).toBe(0)
  expect(scoreApplause([], [], WINDOW_MS, BEAT_MS, true)).toMatchObject({
    notes: 0,
    steady: 0,
    meter: 0,
  })
})

test.each([
  ['always a little late', [100, 100, 100], 1],
  ['within 4 % of a beat', [-36, 36, 0], 1],
  ['by 12 % of a beat', [-108, 108, -108, 108], 0.5],
  ['by more than 20 %', [-200, 200, -200, 200], 0],
  ['with two notes only', [0, 0, undefined], 0],
])('steadiness of a child that plays %s', (_, offsets, steady) => {
  expect(playWith({ steady: true }, offsets).steady).toBeCloseTo(steady, 5)
})

test.each([
  ['middle', 8, 2, 5],
  ['middle', 2, 0, 1],
  ['end', 5, 3, 5],
  ['start', 6, 0, 2],
] as const)('loud in the %s of %i notes', (where, count, from, to) => {
  expect(loudRegion(where, count)).toEqual({ from, to })
})

test('loudness counts where it belongs, and the notes count twice', () => {
  const level = { steady: true, loud: 'end' } as const
  expect(playWith(level, onTime, 4)).toMatchObject({ notes: 1, steady: 1, loud: 1, meter: 1 })
  expect(playWith(level, [0, 0, 0, 0, 0, undefined], 4).loud).toBeCloseTo(5 / 6)
})

test('no applause makes up for a passage that should be loud and is soft', () => {
  const level = { steady: true, loud: 'end' } as const
  const soft = playWith(level, onTime)
  expect(soft).toMatchObject({ notes: 1, steady: 1, loud: 0, meter: 0.75 })
  expect([winsApplause(soft, 0.7), weakestPart(soft)]).toEqual([false, 'loud'])
  expect(winsApplause(playWith(level, onTime, 4), 0.7)).toBe(true)
  expect(winsApplause(playWith({}, onTime), 0.7)).toBe(true)
})

test.each([
  ['a tap turns it on', false, 100, true],
  ['a tap turns it off', true, 100, false],
  ['a long press ends soft', false, 500, false],
  ['a long press on a loud pedal ends soft too', true, 500, false],
])('the pedal: %s', (_, wasLoud, heldMs, isLoud) => {
  expect(isLoudAfterPress(wasLoud, heldMs)).toBe(isLoud)
})

test('what was weakest is named; the notes first when it is a tie', () => {
  expect(weakestPart({ notes: 0.5, steady: 0.5 })).toBe('notes')
  expect(weakestPart({ notes: 0.9, steady: 0.4, loud: 0.4 })).toBe('steady')
  expect(weakestPart({ notes: 0.9, loud: 0.4 })).toBe('loud')
})

test('the goal card names what the level asks for', () => {
  expect(applauseGoals({})).toEqual(['notes'])
  expect(applauseGoals({ steady: true, loud: 'middle' })).toEqual(['steady', 'loud-middle'])
})
