import { useState } from 'react'
import type { GamePlayer } from './useGamePlayer'

/** Which part of a playback sounds, also between two of its notes; parts are tagged 0, 1, … */
export function useSoundingPart(player: GamePlayer, parts: number): number | undefined {
  const [part, setPart] = useState<number>()
  const lit = Array.from({ length: parts }, (_, index) => index).find(player.isLit)
  const now = player.isPlaying ? (lit ?? part) : undefined
  if (now !== part) setPart(now)
  return now
}
