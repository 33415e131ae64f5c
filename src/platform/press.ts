import { type MouseEvent, type PointerEvent, useRef } from 'react'
import { ACTS_ON_PRESS } from './taps'

/**
 * Properties for a button that must answer at once: it acts on touch-down, and on a click only
 * when that click is not the end of the same touch (keyboard, screen reader).
 */
export function usePress(action: () => void) {
  const isDown = useRef(false)
  return {
    [ACTS_ON_PRESS]: '',
    onPointerDown: (event: PointerEvent) => {
      if (event.button !== 0) return
      isDown.current = true
      action()
    },
    onClick: (event: MouseEvent) => {
      const endsTouch = isDown.current && event.detail > 0
      isDown.current = false
      if (!endsTouch) action()
    },
  }
}
