import { EAR_LADDER_START, type EarLadder, nextEarLadder, readEarLadder } from '@tuvo/kiremo'
import { useEffect, useState } from 'react'
import { getSetting, putSetting } from '../../../db'
import { KEPT_SETTINGS } from '../../../drawer'

export function useEarLadder() {
  const [ladder, setLadder] = useState<EarLadder>()

  useEffect(() => {
    getSetting(KEPT_SETTINGS.earLadder).then((stored) =>
      setLadder((changed) => changed ?? readEarLadder(stored)),
    )
  }, [])

  const current = ladder ?? EAR_LADDER_START
  const keep = (next: EarLadder) => {
    setLadder(next)
    void putSetting(KEPT_SETTINGS.earLadder, next)
  }
  return {
    rung: current.rung,
    climb: (percent: number) => keep(nextEarLadder(current, percent)),
    reset: () => keep(EAR_LADDER_START),
  }
}
