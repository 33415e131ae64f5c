import { expect, test } from 'vitest'
import {
  EMPTY_PROGRESS,
  isWeekOpen,
  parseProgress,
  weekState,
  withHomeworkFinished,
  withUnlockAll,
  withWeekFinished,
} from './progress'

const statesOf = (progress = EMPTY_PROGRESS) => [1, 2, 3].map((week) => weekState(progress, week))

test('opens a week when the one before is done with its homework', () => {
  expect(statesOf()).toEqual(['open', 'locked', 'locked'])
  const lessonDone = withWeekFinished(EMPTY_PROGRESS, 1, true)
  expect(statesOf(lessonDone)).toEqual(['homework', 'locked', 'locked'])
  const homeworkDone = withHomeworkFinished(lessonDone, 1)
  expect(statesOf(homeworkDone)).toEqual(['done', 'open', 'locked'])
})

test('unlocks every week of the course and nothing beyond it', () => {
  const unlocked = withUnlockAll(withWeekFinished(EMPTY_PROGRESS, 1, true), true)
  expect(statesOf(unlocked)).toEqual(['homework', 'open', 'open'])
  expect([0, 1, 16, 17].map((week) => isWeekOpen(unlocked, week))).toEqual([
    false,
    true,
    true,
    false,
  ])
})

test('a finished week stays playable when the homework before it is pending again', () => {
  const merged = { ...EMPTY_PROGRESS, completed: [1, 2], homeworkPending: [1] }
  expect(isWeekOpen(merged, 2)).toBe(false)
  expect(weekState(merged, 2)).toBe('done')
})

test('answers the same record when nothing changes', () => {
  const progress = { ...EMPTY_PROGRESS, completed: [1, 2, 3] }
  expect(withWeekFinished(progress, 3, true)).toBe(progress)
  expect(withWeekFinished(progress, 5)).toBe(progress)
  expect(withHomeworkFinished(progress, 3)).toBe(progress)
  expect(withUnlockAll(progress, false)).toBe(progress)
})

test.each([
  [{ v: 1, completed: [10, 3, 1, 3], unlockAll: false }, [1, 3, 10]],
  [{ v: 1, completed: [0], unlockAll: false }, []],
  [{ v: 1, completed: [17], unlockAll: false }, []],
  [{ v: 2, completed: [1], unlockAll: false }, []],
  ['[1]', []],
])('reads the stored %j as the weeks %j', (stored, completed) => {
  expect(parseProgress(stored)).toEqual({ ...EMPTY_PROGRESS, completed })
})
