import { useCallback, useLayoutEffect, useRef } from 'react'

/** A callback that stays the same for the life of the screen, but always runs its latest code. */
export function useStable<Args extends unknown[]>(
  callback: (...args: Args) => void,
): (...args: Args) => void {
  const latest = useRef(callback)
  useLayoutEffect(() => {
    latest.current = callback
  })
  return useCallback((...args: Args) => latest.current(...args), [])
}
