import { useEffect, useEffectEvent } from 'react'
import type { HelpLevel } from '../kit/types'

interface Helps {
  /** Plays it again. */
  again?: () => void
  /** Does it together with the child. */
  together?: () => void
}

/** Helps once each time the player's help goes one stage further. */
export function useHelp(help: HelpLevel, { again, together }: Helps): void {
  const helpNow = useEffectEvent((stage: HelpLevel) => {
    if (stage === 2) again?.()
    if (stage === 3) together?.()
  })
  useEffect(() => helpNow(help), [help])
}
