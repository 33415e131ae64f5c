import { useEffect, useEffectEvent } from 'react'

/**
 * Runs the action once when the delay is over; without a delay nothing runs. A new delay or a new
 * round starts over, and nothing outlives the screen.
 */
export function useOneShot(delayMs: number | undefined, action: () => void, round?: unknown): void {
  const run = useEffectEvent(action)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new round starts the timer again
  useEffect(() => {
    if (delayMs === undefined) return
    const timer = setTimeout(() => run(), delayMs)
    return () => clearTimeout(timer)
  }, [delayMs, round])
}
