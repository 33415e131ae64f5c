import { useCallback, useRef } from 'react'

/** The second half of a double tap comes this soon. */
export const DOUBLE_TAP_MS = 500
/** And this near. */
export const DOUBLE_TAP_PX = 24

/**
 * Tells a tap from the second one of a double tap, where the first has changed what a second would
 * do. Taps on different targets are always taps of their own. For single buttons of the teacher's desk:
 * everywhere else every control acts once.
 */
export function useOwnTap() {
  const last = useRef({ target: '', time: Number.NEGATIVE_INFINITY })
  return useCallback((target = ''): boolean => {
    const time = performance.now()
    const isSecond = target === last.current.target && time - last.current.time < DOUBLE_TAP_MS
    if (!isSecond) last.current = { target, time }
    return !isSecond
  }, [])
}
