import { COURSE_WEEKS, type LessonPack, loadWeekPack } from '@tuvo/lessons'

/** What screens show of a week without playing it. A week that did not load is absent. */
export type WeekTitles = ReadonlyMap<number, Pick<LessonPack, 'title' | 'level'>>

export async function loadWeekTitles(): Promise<WeekTitles> {
  const loads = await Promise.all(COURSE_WEEKS.map((week) => loadWeekPack(week)))
  return new Map(
    loads.flatMap((load) => {
      if (!load.ok) return []
      const { week, title, level } = load.pack
      return [[week, { title, level }] as const]
    }),
  )
}
