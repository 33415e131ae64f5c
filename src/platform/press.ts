import { type MouseEvent, type PointerEvent, useRef } from 'react'
import { ACTS_ON_PRESS } from './taps'

/** Follows a finger beyond the edge of what it touched; where that fails it has to stay on it. */
export function capturePointer({ currentTarget, pointerId }: PointerEvent): void {
  try {
    currentTarget.setPointerCapture(pointerId)
  } catch {
    // The pointer has gone already.
  }
}

/** Resolves when nothing is pressed: what moves away under a finger loses its click. */
export async function whenReleased(): Promise<void> {
  while (document.querySelector(':active')) await new Promise((resolve) => setTimeout(resolve, 50))
}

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
