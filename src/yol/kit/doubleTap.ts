import { type MouseEvent, useRef } from 'react'
import { DOUBLE_TAP_MS, touchMs } from '../../platform'

const SAME_PLACE_PX = 24

let answered = { x: 0, y: 0, ms: Number.NEGATIVE_INFINITY, by: undefined as Element | undefined }

/** Whether what was touched last still lies where it was. */
const isLastThere = () =>
  answered.by?.contains(document.elementFromPoint(answered.x, answered.y)) === true

/**
 * Whether a touch is the second half of a double tap, and would hit what the first has put there. On
 * what answers only once it is never meant; on a neighbour of what lies there still, it is. Keys and
 * screen readers touch nothing.
 */
export function isUnmeant(touch: MouseEvent | undefined, isOnce = false): boolean {
  if (!touch || (touch.type === 'click' && touch.detail === 0)) return false
  const { clientX: x, clientY: y, currentTarget: by } = touch
  const ms = touchMs()
  const sinceMs = ms - answered.ms
  const isSamePlace = Math.hypot(x - answered.x, y - answered.y) < SAME_PLACE_PX
  const isDouble = isSamePlace && sinceMs >= 0 && sinceMs < DOUBLE_TAP_MS
  if (isDouble && (answered.by === by ? isOnce : !isLastThere())) return true
  answered = { x, y, ms, by }
  return false
}

/**
 * For games that ask one thing after the other: a wrong answer right after a good one is its echo.
 * Where a child plays fast, only on the same pad. There a double tap plays a stone that repeats
 * twice; whoever touches each stone so then plays it once more, which is no mistake either.
 */
export function useEchoes() {
  const good = useRef({ ms: Number.NEGATIVE_INFINITY, pad: undefined as number | undefined })
  /** Touches still to come for what double taps have answered already. */
  const early = useRef(0)
  const isDouble = (pad?: number) =>
    pad === good.current.pad && touchMs() - good.current.ms < DOUBLE_TAP_MS
  return {
    answered(pad?: number) {
      if (pad === undefined || pad !== good.current.pad) early.current = 0
      else if (isDouble(pad)) early.current += 1
      good.current = { ms: touchMs(), pad }
    },
    isEcho(pad?: number): boolean {
      if (isDouble(pad)) return true
      const wasEarly = pad === good.current.pad && early.current > 0
      early.current = wasEarly ? early.current - 1 : 0
      if (wasEarly) good.current = { ms: touchMs(), pad }
      return wasEarly
    },
  }
}
