import { useEffect, useState } from 'react'
import { laterWhenSeen } from '../../platform'

export interface GameTimers {
  later(action: () => void, delayMs: number): void
  clear(): void
}

function makeTimers(): GameTimers {
  let pending: (() => void)[] = []
  return {
    later(action, delayMs) {
      pending.push(laterWhenSeen(action, delayMs))
    },
    clear() {
      for (const giveUp of pending) giveUp()
      pending = []
    },
  }
}

/** One-shot timers that end with the screen. */
export function useGameTimers(): GameTimers {
  const [timers] = useState(makeTimers)
  useEffect(() => timers.clear, [timers])
  return timers
}
