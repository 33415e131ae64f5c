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

const END_MARGIN_MS = 80 + 400

/** Ends a playback once: when it says so, or soon after its time when it never does. */
export function playbackEndGuard(
  timers: GameTimers,
  lengthSec: number,
  onEnd: (ok: boolean) => void,
): (ok?: boolean) => void {
  let hasEnded = false
  const end = (ok = true) => {
    if (hasEnded) return
    hasEnded = true
    onEnd(ok)
  }
  timers.later(end, Math.round(lengthSec * 1000) + END_MARGIN_MS)
  return end
}
