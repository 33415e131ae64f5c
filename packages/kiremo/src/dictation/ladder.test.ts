/*
 * Checks how the listening ladder moves, is read back from storage and shortens a tune, and how
 * changes of settings and swaps in a set behave. The rung cases fold a list of percents through
 * nextEarLadder, so each result builds on the streaks that the one before it left.
 */
import { expect, test } from 'vitest'
import { moveSetItem } from './items'
import { EAR_LADDER_START, nextEarLadder, notesForRung, readEarLadder } from './ladder'
import type { DictationQuestion } from './set'
import { mergeDictationConfig } from './settings'

test.each([
  [0, [80, 80], 1],
  [0, [80, 60, 80], 0],
  [0, [80, 40, 100, 100], 1],
  [0, [49, 0], -1],
  [0, [49, 50, 49], 0],
  [0, [Number.NaN, Number.POSITIVE_INFINITY], -1],
  [1, [100, 100, 100, 100], 1],
  [-2, [0, 0, 0, 0], -2],
])('from rung %i the results %j lead to rung %i', (rung, percents, reached) => {
  // From rung 0, the results 80, 40, 100, 100 end at 1: the 40 clears the streak that the 80
  // began, so it takes both 100s to climb.
  const ladder = percents.reduce(nextEarLadder, { ...EAR_LADDER_START, rung })
  expect(ladder.rung).toBe(reached)
})

test('a stored ladder is read with care', () => {
  const stored = { v: 1, rung: 7.5, upStreak: 1.9, downStreak: -3 }
  expect(readEarLadder(stored)).toEqual({ v: 1, rung: 1, upStreak: 1, downStreak: 0 })
  for (const broken of [undefined, null, 'x', { ...stored, v: 2 }, { ...stored, rung: '1' }])
    expect(readEarLadder(broken)).toEqual(EAR_LADDER_START)
})

test('low rungs keep the beginning of a tune', () => {
  const countFor = (notes: number, rung: number) =>
    notesForRung(Array(notes).fill({ p: 60, step: 0, len: 1 }), rung).length
  expect([-2, -1, 0, 1].map((rung) => countFor(4, rung))).toEqual([2, 3, 4, 4])
  // Half of 5 notes is 2.5, rounded up to 3. Half of 2 would be 1, but the minimum of two keeps
  // both, and a tune of one note has no more to give.
  expect([5, 2, 1].map((notes) => countFor(notes, -2))).toEqual([3, 2, 1])
})

test('a change of level brings a cycle that it has', () => {
  const settings = { level: 'ravelo', scaleId: 'major', cycleId: 'c16', enrich: true } as const
  expect(mergeDictationConfig(settings, { cycleId: 'c12' })).toEqual({
    ...settings,
    cycleId: 'c12',
  })
  expect(mergeDictationConfig(settings, { level: 'kutu' })).toEqual({
    ...settings,
    level: 'kutu',
    cycleId: 'c8',
    enrich: false,
  })
})

test('a question changes places with its neighbour only', () => {
  const items = ['c8', 'c9', 'c16'].map((cycleId) => ({ cycleId }) as DictationQuestion)
  expect(moveSetItem(items, 0, 1).map(({ cycleId }) => cycleId)).toEqual(['c9', 'c8', 'c16'])
  // toBe compares identity: without a neighbour the very same array comes back, not a copy.
  expect(moveSetItem(items, 0, -1)).toBe(items)
  expect(moveSetItem(items, 2, 1)).toBe(items)
})
