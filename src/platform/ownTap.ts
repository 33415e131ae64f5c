import { useCallback, useRef } from 'react'

/** The second half of a double click comes this soon. */
export const DOUBLE_CLICK_MS = 500
/** Where children play, a longer one would swallow touches that are meant. */
export const DOUBLE_TAP_MS = 300

/**
 * Tells a tap from the second one of a double tap, where the first has changed what a second would
 * do. Taps on different targets are always taps of their own.
 */
export function useOwnTap() {
  const last = useRef({ target: '', time: Number.NEGATIVE_INFINITY })
  return useCallback((target = ''): boolean => {
    const time = performance.now()
    const isSecond = target === last.current.target && time - last.current.time < DOUBLE_CLICK_MS
    if (!isSecond) last.current = { target, time }
    return !isSecond
  }, [])
}
