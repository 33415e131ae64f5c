import { COURSE_WEEKS, weekState, type YolProgress } from '@tuvo/lessons/progress'
import { homeworkHash, weekHash } from './path'

/** The first week that can be played or has homework to do. */
export function firstOpenWeek(progress: YolProgress): number | undefined {
  return COURSE_WEEKS.find((week) => ['open', 'homework'].includes(weekState(progress, week)))
}

/** Where the path goes on: waiting homework first, then the first open week, else the map. */
export function startHashFor(progress: YolProgress): string {
  if (progress.homeworkPending.length > 0)
    return homeworkHash(Math.min(...progress.homeworkPending))
  const week = firstOpenWeek(progress)
  return week === undefined ? '#yol' : weekHash(week)
}
