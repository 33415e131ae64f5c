import { expect, test } from 'vitest'
import { buildTimedTargets } from '../../kit/staff/timedTune'
import { cursorPosition, practiceStep } from './rules'

test('in practice the cursor moves on with the right pad only', () => {
  expect(practiceStep(0, 3, 3)).toEqual({ index: 1 })
  expect(practiceStep(0, 3, 1)).toEqual({ index: 0, hint: 'higher' })
  expect(practiceStep(2, 1, 8)).toEqual({ index: 2, hint: 'lower' })
})

test.each([
  [-500, 0],
  [250, 0.25],
  [1000, 1],
  [2000, 1.5],
  [3000, 2],
  [9000, 2],
])('after %i ms the cursor stands at %d', (ms, position) => {
  const targets = buildTimedTargets([1, { d: 3, len: 2 }, 5], 1000)
  expect(cursorPosition(targets, ms)).toBe(position)
})

test('no notes leave the cursor where it begins', () => {
  expect(cursorPosition([], 500)).toBe(0)
})
