import { COURSE_WEEKS, loadWeekPack } from '@tuvo/lessons'
import { games } from './games'

/** Brings all that the lessons show, one thing after the other. */
export async function loadLessons(): Promise<void> {
  await import('./player/lessonScreens')
  await import('../components/shell/weekTitles')
  for (const { load } of Object.values(games)) await load()
  for (const week of COURSE_WEEKS) await loadWeekPack(week)
}
