import { loadWeekPack, type PackLoadResult } from '@tuvo/lessons'
import { useEffect, useState } from 'react'

/** The pack of a week once it has answered; nothing is loaded without a week. */
export function useWeekPack(week: number | undefined): PackLoadResult | undefined {
  const [answer, setAnswer] = useState<PackLoadResult>()
  useEffect(() => {
    if (week === undefined) return
    let isShown = true
    loadWeekPack(week).then((loaded) => {
      if (isShown) setAnswer(loaded)
    })
    return () => {
      isShown = false
    }
  }, [week])
  return answer
}
