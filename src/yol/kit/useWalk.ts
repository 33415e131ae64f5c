import { useState } from 'react'
import type { GamePlayer } from './useGamePlayer'

/**
 * The place in a tune that Zunu has reached as he walks along with it. He stays on his note until
 * the next one sounds. The notes are tagged with their places.
 */
export function useWalk(player: GamePlayer, noteCount: number): number | undefined {
  const [at, setAt] = useState<number>()
  const sounding = Array.from({ length: noteCount }, (_, index) => index).find(player.isLit)
  if (sounding !== undefined && sounding !== at) setAt(sounding)
  return at
}
