import { loadWeekPack, type PackLoadResult } from '@tuvo/lessons'
import { useEffect, useState } from 'react'

/** When the app opens with a week, its pack is loaded at the same time as the code. */
let early: { week: number; pack: PackLoadResult } | undefined

export async function takePack(week: number, answer: Promise<Response>): Promise<void> {
  early = { week, pack: await loadWeekPack(week, () => answer) }
}

/** The pack that was loaded early. If that has failed, it is loaded like any other. */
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
