import { expect, test } from 'vitest'
import { applauseGoals, loudRegion, type MetTarget, scoreApplause, weakestPart } from './rules'

const BEAT = 900
const met = (...offsets: (number | undefined)[]): MetTarget[] =>
  offsets.map((offsetMs) => ({ offsetMs, isLoud: false }))
const onTime = met(0, 0, 0, 0, 0, 0)

test('stray taps cost half a note each', () => {
  expect(scoreApplause(onTime, 2, BEAT, {}).meter).toBeCloseTo(0.833, 3)
  expect(scoreApplause(met(0, undefined), 9, BEAT, {}).meter).toBe(0)
  expect(scoreApplause([], 0, BEAT, { steady: true })).toEqual({ notes: 0, steady: 0, meter: 0 })
})

test.each([
  ['always a little late', [100, 100, 100], 1],
  ['within 4 % of a beat', [-36, 36, 0], 1],
  ['by 12 % of a beat', [-108, 108, -108, 108], 0.5],
  ['by more than 20 %', [-200, 200, -200, 200], 0],
  ['with two notes only', [0, 0, undefined], 0],
])('steadiness of a child that plays %s', (_, offsets, steady) => {
  expect(scoreApplause(met(...offsets), 0, BEAT, { steady: true }).steady).toBeCloseTo(steady, 5)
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
  const loudAtEnd = onTime.map((target, index) => ({ ...target, isLoud: index >= 4 }))
  expect(scoreApplause(loudAtEnd, 0, BEAT, level)).toEqual({
    notes: 1,
    steady: 1,
    loud: 1,
    meter: 1,
  })
  const missedLast = [...loudAtEnd.slice(0, 5), { offsetMs: undefined }]
  expect(scoreApplause(missedLast, 0, BEAT, level).loud).toBeCloseTo(5 / 6)
  expect(scoreApplause(onTime, 0, BEAT, level).meter).toBeCloseTo((2 + 1 + 4 / 6) / 4)
})

test('what was weakest is named; the notes first when it is a tie', () => {
  expect(weakestPart({ notes: 0.5, steady: 0.5, meter: 0.5 })).toBe('notes')
  expect(weakestPart({ notes: 0.9, steady: 0.4, loud: 0.4, meter: 0.6 })).toBe('steady')
  expect(weakestPart({ notes: 0.9, loud: 0.4, meter: 0.6 })).toBe('loud')
})

test('the goal card names what the level asks for', () => {
  expect(applauseGoals({})).toEqual(['notes'])
  expect(applauseGoals({ steady: true, loud: 'middle' })).toEqual(['steady', 'loud-middle'])
})
