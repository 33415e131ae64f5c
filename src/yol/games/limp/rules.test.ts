import { expect, test } from 'vitest'
import { limpProblem, limpWindowMs, walkBars } from './rules'

const grouping = [2, 2, 2, 3]
const bar = { grouping, stepMs: 300, windowMs: limpWindowMs(grouping, 300) }
/** Touches of alternating feet, beginning with the left one. */
const walk = (...times: number[]) => times.map((ms, index) => ({ ms, d: (index % 2) + 1 }))

test.each([
  ['clean', walk(0, 610, 1190, 1800), undefined],
  ['a group left out', walk(0, 600, 1200), 'miss'],
  ['one touch too many', walk(0, 300, 600, 1200, 1800), 'extra'],
  ['the long group cut short', walk(0, 600, 1200, 1800, 2250), 'short'],
  ['the same foot twice', walk(0, 600, 1200, 1800).map((tap) => ({ ...tap, d: 1 })), 'foot'],
])('a bar that is %s', (_, taps, problem) => expect(limpProblem(taps, bar)).toBe(problem))

test('only clean bars in a row count, and a touch before a bar belongs to it', () => {
  const clean = [0, 600, 1200, 1800]
  const taps = walk(...clean, ...[0, 600].map((ms) => ms + 2700), ...clean.map((ms) => ms + 5300))
  expect([1, 2, 3].map((bars) => walkBars(taps, bar, bars, 2).streak)).toEqual([1, 0, 1])
})

test('a long group that is not the last one only asks for fewer touches', () => {
  const early = { ...bar, grouping: [3, 2, 2] }
  expect(limpProblem(walk(0, 450, 900, 1500), early)).toBe('extra')
})
