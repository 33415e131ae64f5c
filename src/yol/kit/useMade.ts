import { createContext, useContext, useEffect, useState } from 'react'
import { RoundContext } from './Rounds'

type Made = Map<string, unknown>

/** What the child has made in the games of this lesson, by their steps. */
export const MadeInLesson = createContext<Map<number, Made> | undefined>(undefined)

interface MadeInGame {
  /** From the last visit, when it was won. */
  known: Made | undefined
  now: Made
}

export const MadeInGame = createContext<MadeInGame | undefined>(undefined)

/**
 * State that shows what the child has made: whoever comes back to the won game in the same lesson
 * finds it again.
 */
export function useMade<T>(name: string, initial: () => T) {
  const game = useContext(MadeInGame)
  const round = useContext(RoundContext)?.index ?? 0
  const key = `${round} ${name}`
  const state = useState<T>(() =>
    // Only this state was ever kept under the key.
    game?.known?.has(key) ? (game.known.get(key) as T) : initial(),
  )
  const [value] = state
  useEffect(() => {
    game?.now.set(key, value)
  }, [game, key, value])
  return state
}
