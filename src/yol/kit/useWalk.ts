import { useState } from 'react'
import type { GamePlayer } from './useGamePlayer'

/**
 * How far a tune has come whose notes are tagged with their places: Zunu walks along. He stays on
 * his note until the next one sounds, and on the last.
 */
export function useWalk(player: GamePlayer, noteCount: number): number | undefined {
  const [at, setAt] = useState<number>()
  const sounding = Array.from({ length: noteCount }, (_, index) => index).find(player.isLit)
  if (sounding !== undefined && sounding !== at) setAt(sounding)
  return at
}
