// The start of the application needs this module and nothing else of the package: it has an entry
// of its own, so that the rules of the lessons stay out of the first screen's bundle.

import { isCourseWeek, WEEK_COUNT } from './course'
import * as s from './schema'
import { sortedOnce } from './sorted'

export * from './course'

const week = s.int().min(1).max(WEEK_COUNT)
const weeks = s.array(week)

const progressSchema = s.object({
  v: s.literal(1),
  completed: weeks,
  unlockAll: s.boolean(),
  homeworkPending: weeks.optional(),
})

export interface YolProgress {
  v: 1
  /** The weeks whose lesson is finished. */
  completed: number[]
  unlockAll: boolean
  /** The weeks whose homework is still to do. */
  homeworkPending: number[]
}
export type WeekState = 'homework' | 'done' | 'open' | 'locked'

export const EMPTY_PROGRESS: YolProgress = {
  v: 1,
  completed: [],
  unlockAll: false,
  homeworkPending: [],
}

export function parseProgress(stored: unknown): YolProgress {
  const result = progressSchema.safeParse(stored)
  if (!result.success) return EMPTY_PROGRESS
  const { completed, homeworkPending = [] } = result.data
  return {
    ...result.data,
    completed: sortedOnce(completed),
    homeworkPending: sortedOnce(homeworkPending),
  }
}

/** How many lessons and homeworks are done. */
export function countFinished({ completed, homeworkPending }: YolProgress): number {
  return 2 * completed.length - homeworkPending.length
}

/** Whether the week's lesson may be finished: the week before must be done with its homework. */
export function isWeekOpen(progress: YolProgress, week: number): boolean {
  if (!isCourseWeek(week)) return false
  if (progress.unlockAll || week === 1) return true
  return progress.completed.includes(week - 1) && !progress.homeworkPending.includes(week - 1)
}

/** Every week but a locked one can be played: a finished one again, whatever came before it. */
export function weekState(progress: YolProgress, week: number): WeekState {
  if (progress.homeworkPending.includes(week)) return 'homework'
  if (progress.completed.includes(week)) return 'done'
  return isWeekOpen(progress, week) ? 'open' : 'locked'
}

// Each of these answers the record it was given when nothing changes: the store relies on that.

export function withWeekFinished(
  progress: YolProgress,
  week: number,
  hasHomework = false,
): YolProgress {
  if (!isWeekOpen(progress, week) || progress.completed.includes(week)) return progress
  const { completed, homeworkPending } = progress
  return {
    ...progress,
    completed: sortedOnce([...completed, week]),
    homeworkPending: hasHomework ? sortedOnce([...homeworkPending, week]) : homeworkPending,
  }
}

export function withHomeworkFinished(progress: YolProgress, week: number): YolProgress {
  const { homeworkPending } = progress
  if (!homeworkPending.includes(week)) return progress
  return { ...progress, homeworkPending: homeworkPending.filter((pending) => pending !== week) }
}

export function withUnlockAll(progress: YolProgress, unlockAll: boolean): YolProgress {
  return progress.unlockAll === unlockAll ? progress : { ...progress, unlockAll }
}
