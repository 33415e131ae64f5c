import { loadWeekPack, type PackLoadResult } from '@tuvo/lessons'
import { useEffect, useState } from 'react'

/** The pack of the week that the app opens with comes beside the code that shows it. */
let early: { week: number; pack: PackLoadResult } | undefined

export async function takePack(week: number, answer: Promise<Response>): Promise<void> {
  early = { week, pack: await loadWeekPack(week, () => answer) }
}

/** One that was lost on its way is fetched like any other. */
function earlyPack(week: number | undefined): PackLoadResult | undefined {
  const pack = early?.week === week ? early?.pack : undefined
  early = undefined
  return pack?.ok ? pack : undefined
}

/** The pack of a week once it has answered; nothing is loaded without a week. */
export function useWeekPack(week: number | undefined): PackLoadResult | undefined {
  const [pack, setPack] = useState(() => earlyPack(week))
  useEffect(() => {
    if (week === undefined || pack) return
    let isShown = true
    loadWeekPack(week).then((loaded) => {
      if (isShown) setPack(loaded)
    })
    return () => {
      isShown = false
    }
  }, [week, pack])
  return pack
}
