import { COURSE_WEEKS, type LessonPack, loadWeekPack } from '@tuvo/lessons'
import { useEffect, useState } from 'react'

/** What screens show of a week without playing it. A week that did not load is absent. */
export type WeekTitles = ReadonlyMap<number, Pick<LessonPack, 'title' | 'level'>>

const noTitles: WeekTitles = new Map()

async function loadWeekTitles(): Promise<WeekTitles> {
  const loads = await Promise.all(COURSE_WEEKS.map((week) => loadWeekPack(week)))
  return new Map(
    loads.flatMap((load) => {
      if (!load.ok) return []
      const { week, title, level } = load.pack
      return [[week, { title, level }] as const]
    }),
  )
}

/** Empty until every week has answered, so that the titles appear together. */
export function useWeekTitles(): WeekTitles {
  const [titles, setTitles] = useState(noTitles)
  useEffect(() => {
    let isShown = true
    loadWeekTitles().then((loaded) => {
      if (isShown) setTitles(loaded)
    })
    return () => {
      isShown = false
    }
  }, [])
  return titles
}
