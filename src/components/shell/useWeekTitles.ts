import { useEffect, useState } from 'react'
import { afterNextPicture } from '../../platform'
import type { WeekTitles } from './weekTitles'

export type { WeekTitles }

const noTitles: WeekTitles = new Map()

/** Empty until every week has answered, so that the titles appear together. */
export function useWeekTitles(): WeekTitles {
  const [titles, setTitles] = useState(noTitles)
  useEffect(() => {
    let isShown = true
    // Only after the weeks are drawn: loading their packs also loads the rules of all games.
    afterNextPicture()
      .then(() => import('./weekTitles'))
      .then(({ loadWeekTitles }) => loadWeekTitles())
      .then(
        (loaded) => {
          if (isShown) setTitles(loaded)
        },
        (error) => console.warn('Hafta başlıkları yüklenemedi:', error),
      )
    return () => {
      isShown = false
    }
  }, [])
  return titles
}
