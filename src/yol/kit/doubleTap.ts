import { type MouseEvent, useRef } from 'react'
import { DOUBLE_TAP_PX, isOfPointer, isSoonAfter, lastTouches, touchMs } from '../../platform'

/** How many of the last touches tell whether a child touches everything twice. */
const REMEMBERED = 8
/**
 * A child who touches fewer than these only once touches everything twice. Others double a touch
 * now and then, where a stone repeats in a tune.
 */
const LEAST_SINGLES = 1 / 4

/**
 * What a second touch right after the first, in the same place, means:
 * - `once`: nothing. For whatever shows or does something else after the first touch.
 * - `more`: one more, but nothing from a child who touches everything twice.
 * - `each`: always a touch. The game knows what it asked for, and takes double taps for one where
 *   that fits better (`useTapRun`, `useEchoes`).
 */
export type TouchMeaning = 'once' | 'more' | 'each'

/** What was touched last, and whether it has had its second touch. */
let latest = {
  x: 0,
  y: 0,
  ms: Number.NEGATIVE_INFINITY,
  by: undefined as Element | undefined,
  isDouble: false,
}
/** For each of the last things whether it was touched twice. */
let habit: readonly boolean[] = []

/** Whether what was touched last still lies where it was. */
const isLastThere = () =>
  latest.by?.contains(document.elementFromPoint(latest.x, latest.y)) === true

function touchesOnce(): boolean {
  const singles = habit.filter((isDouble) => !isDouble).length
  return singles / habit.length >= LEAST_SINGLES
}

/**
 * Whether a touch is the second half of a double tap, and not meant. A touch is never meant for
 * something that has only just appeared under the finger, but always for a neighbour of what was
 * touched before. Clicks by keys and screen readers are always meant.
 */
export function isUnmeant(touch: MouseEvent | undefined, meaning: TouchMeaning = 'once'): boolean {
  if (!touch || (touch.type === 'click' && !isOfPointer(touch.nativeEvent))) return false
  const { clientX: x, clientY: y, currentTarget: by } = touch
  const isSoon = isSoonAfter(latest.ms)
  const isNear = Math.hypot(x - latest.x, y - latest.y) < DOUBLE_TAP_PX
  const hasAppeared = isSoon && isNear && latest.by !== by && !isLastThere()
  const isSecond = isSoon && latest.by === by && (meaning === 'once' || !latest.isDouble)
  if (isSecond || hasAppeared) latest.isDouble = true
  if (hasAppeared || (isSecond && meaning === 'once')) return true
  if (isSecond) return meaning === 'more' && !touchesOnce()
  // Before the first toy of a page, the button that has led to it tells.
  if (!latest.by) habit = [lastTouches() !== 1]
  // If the last thing has gone, nobody knows whether the child would have touched it again.
  else if (isLastThere()) habit = [...habit, latest.isDouble].slice(-REMEMBERED)
  latest = { x, y, ms: touchMs(), by, isDouble: false }
  return false
}

/**
 * For games that ask one thing after the other. A wrong answer right after a good one is only its
 * echo: the second half of a double tap. Games with pads name the pad, as the next answer may
 * follow quickly on another one. Where a stone repeats, a double tap has answered both; a child who
 * then touches it for the second one hasn't made a mistake, either.
 */
export function useEchoes() {
  const good = useRef({ ms: Number.NEGATIVE_INFINITY, pad: undefined as number | undefined })
  /** How many touches may still come for stones that a double tap has answered already. */
  const early = useRef(0)
  const isDouble = (pad?: number) => pad === good.current.pad && isSoonAfter(good.current.ms)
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
