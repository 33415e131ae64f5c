import { onPageHidden } from '@tuvo/dsp'
import { useEffect, useState } from 'react'
import { onNarrationBegins } from './narration'
import { SoundPlayer } from './player'

/** A player that falls silent when Zunu reads, the page is hidden or its screen goes away. */
export function useSoundPlayer(): SoundPlayer {
  const [player] = useState(() => new SoundPlayer())
  useEffect(() => {
    const unsubscribes = [
      onPageHidden(() => {
        player.halt()
        player.releaseTouches()
      }),
      onNarrationBegins(() => player.interrupt()),
    ]
    return () => {
      for (const unsubscribe of unsubscribes) unsubscribe()
      player.leave()
    }
  }, [player])
  return player
}
