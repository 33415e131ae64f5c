import { useCallback, useState } from 'react'
import type { SayMood } from '../kit/types'
import { useOneShot } from '../kit/useOneShot'
import { BUBBLE_MS } from './pacing'

interface Said {
  position: number
  text: string
  mood: SayMood
}

/**
 * What a step or its game last had the mascot say. It shows only on its own step; a cheer stays,
 * everything else vanishes by itself.
 */
export function useBubble(position: number) {
  const [said, setSaid] = useState<Said>()
  const say = useCallback(
    (at: number, text: string, mood: SayMood = 'idle') => setSaid({ position: at, text, mood }),
    [],
  )
  useOneShot(said && said.mood !== 'happy' ? BUBBLE_MS : undefined, () => setSaid(undefined), said)
  return { said: said?.position === position ? said : undefined, say }
}
