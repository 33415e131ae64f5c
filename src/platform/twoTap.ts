import { useCallback, useEffect, useRef, useState } from 'react'
import { DOUBLE_TAP_MS } from './actOnce'

const TWO_TAP_WINDOW_MS = 3000

/** Asks for a second tap within three seconds before a risky action. */
export function useTwoTap() {
  const [armed, setArmed] = useState<string>()
  const armedId = useRef<string>(undefined)
  const timer = useRef<number>(undefined)
  const lastTap = useRef(Number.NEGATIVE_INFINITY)

  const arm = useCallback((id: string | undefined) => {
    armedId.current = id
    setArmed(id)
  }, [])

  const tap = useCallback(
    (id: string, needsConfirmation: boolean, action: () => void) => {
      // A second tap at once doesn't count: nobody can have read the question by then.
      const isAtOnce = performance.now() - lastTap.current < DOUBLE_TAP_MS
      lastTap.current = performance.now()
      if (needsConfirmation && id === armedId.current && isAtOnce) return
      window.clearTimeout(timer.current)
      if (!needsConfirmation || id === armedId.current) {
        arm(undefined)
        action()
        return
      }
      arm(id)
      timer.current = window.setTimeout(() => arm(undefined), TWO_TAP_WINDOW_MS)
    },
    [arm],
  )

  useEffect(() => () => window.clearTimeout(timer.current), [])

  return { armed, tap }
}
