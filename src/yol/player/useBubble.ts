import { type ReactNode, useCallback, useState } from 'react'
import type { SayMood } from '../kit/types'
import { useOneShot } from '../kit/useOneShot'
import { BUBBLE_MS, PICTURE_MS } from './pacing'

interface Said {
  position: number
  text: string
  mood: SayMood
  picture?: ReactNode
}

/**
 * What a step or its game last had the mascot say. It is only shown on that step. The cheer for a
 * step that is done stays; everything else goes after a while, and the task comes back.
 */
export function useBubble(position: number, isDone: boolean) {
  const [said, setSaid] = useState<Said>()
  const say = useCallback(
    (at: number, text: string, mood: SayMood = 'idle', picture?: ReactNode) =>
      setSaid({ position: at, text, mood, picture }),
    [],
  )
  const stays = said?.mood === 'happy' && isDone
  const lifeMs = said?.picture ? PICTURE_MS : BUBBLE_MS
  useOneShot(said && !stays ? lifeMs : undefined, () => setSaid(undefined), said)
  return { said: said?.position === position ? said : undefined, say }
}
