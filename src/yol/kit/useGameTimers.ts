import { useEffect, useState } from 'react'

export interface GameTimers {
  later(action: () => void, delayMs: number): void
  clear(): void
}

function makeTimers(): GameTimers {
  let pending: ReturnType<typeof setTimeout>[] = []
  return {
    later(action, delayMs) {
      pending.push(setTimeout(action, delayMs))
    },
    clear() {
      for (const timer of pending) clearTimeout(timer)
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
