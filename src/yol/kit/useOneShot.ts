import { useEffect, useEffectEvent, useMemo } from 'react'
import { laterWhenSeen } from '../../platform'

/**
 * Runs the action once when the delay is over; without a delay nothing runs. A new delay or a new
 * round starts over; a game that is only shown again doesn't. Nothing runs after the screen has
 * gone.
 */
export function useOneShot(delayMs: number | undefined, action: () => void, round?: unknown): void {
  const run = useEffectEvent(action)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new round starts the timer again
  const shot = useMemo(() => ({ hasRun: false }), [delayMs, round])
  useEffect(() => {
    if (delayMs === undefined || shot.hasRun) return
    return laterWhenSeen(() => {
      shot.hasRun = true
      run()
    }, delayMs)
  }, [delayMs, shot])
}
