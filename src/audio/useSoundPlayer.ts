import { onPageHidden } from '@tuvo/dsp'
import { useEffect, useState } from 'react'
import { SoundPlayer } from './player'

/** A player that falls silent when the page is hidden or its screen goes away. */
export function useSoundPlayer(): SoundPlayer {
  const [player] = useState(() => new SoundPlayer())
  useEffect(() => {
    const unsubscribe = onPageHidden(() => {
      player.halt()
      player.releaseTouches()
    })
    return () => {
      unsubscribe()
      player.leave()
    }
  }, [player])
  return player
}
