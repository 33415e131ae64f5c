import { type MouseEvent, useRef } from 'react'
import { touchMs } from '../../platform'

/** Nobody can have meant what an answer changed less than this ago. */
export const DOUBLE_TAP_MS = 300
const SAME_PLACE_PX = 24

let answered = { x: 0, y: 0, ms: Number.NEGATIVE_INFINITY, by: undefined as Element | undefined }

/**
 * Whether a touch is the second half of a double tap, and would hit what the first has put there.
 * On what answers only once it is never meant. Keys and screen readers touch nothing.
 */
export function isUnmeant(touch: MouseEvent | undefined, isOnce = false): boolean {
  if (!touch || (touch.type === 'click' && touch.detail === 0)) return false
  const { clientX: x, clientY: y, currentTarget: by } = touch
  const ms = touchMs()
  const sinceMs = ms - answered.ms
  const isSamePlace = Math.hypot(x - answered.x, y - answered.y) < SAME_PLACE_PX
  const isDouble = isSamePlace && sinceMs >= 0 && sinceMs < DOUBLE_TAP_MS
  if (isDouble && (isOnce || answered.by !== by)) return true
  answered = { x, y, ms, by }
  return false
}

/**
 * For games that ask one thing after the other: a wrong answer right after a good one is its echo.
 * Where a child plays fast, only on the same pad.
 */
export function useEchoes() {
  const good = useRef({ ms: Number.NEGATIVE_INFINITY, pad: undefined as number | undefined })
  return {
    answered(pad?: number) {
      good.current = { ms: touchMs(), pad }
    },
    isEcho: (pad?: number) =>
      pad === good.current.pad && touchMs() - good.current.ms < DOUBLE_TAP_MS,
  }
}
