import {
  type KeyboardEvent,
  type MouseEvent,
  type PointerEvent,
  useEffect,
  useEffectEvent,
  useRef,
} from 'react'
import { isDoubleTap, isOfPointer, mouseClicks } from './actOnce'
import { ACTS_ON_PRESS } from './taps'

/** Lets an element follow a finger that leaves it. */
export function capturePointer({
  currentTarget,
  pointerId,
}: Pick<PointerEvent, 'currentTarget' | 'pointerId'>): void {
  try {
    currentTarget.setPointerCapture(pointerId)
  } catch {
    // The pointer has gone already.
  }
}

/**
 * Resolves when nothing is pressed. An element that moves while it is pressed would lose its click.
 */
export async function whenReleased(): Promise<void> {
  while (document.querySelector(':active')) await new Promise((resolve) => setTimeout(resolve, 50))
}

/** If a touch seems to be answered later than this, its time stamp is wrong. */
const LATEST_MS = 1000

let answered: MouseEvent | undefined

/** Runs the answer to a touch. Meanwhile `touchMs` gives the time of that touch. */
export function answerTouch(touch: MouseEvent, action: () => void): void {
  answered = touch
  try {
    action()
  } finally {
    answered = undefined
  }
}

/**
 * The time of the touch that is being answered; without one, the time now. A slow tablet answers
 * late, but what counts is when the child has touched.
 */
export function touchMs(): number {
  const now = performance.now()
  const lateMs = answered?.isTrusted ? now - answered.timeStamp : 0
  return lateMs > 0 && lateMs < LATEST_MS ? now - lateMs : now
}

/** Whether the touch that is being answered may be the second half of a double tap that began then. */
export const isSoonAfter = (ms: number) => isDoubleTap(touchMs() - ms, mouseClicks())

/** The keys that press a button. */
export const isPressKey = ({ key }: KeyboardEvent) => key === ' ' || key === 'Enter'

/**
 * Properties for a button that acts when the space bar or Enter goes down, and only once while it
 * is held.
 */
export const pressedByKey = (action: () => void) => ({
  onKeyDown(event: KeyboardEvent) {
    if (!isPressKey(event)) return
    event.preventDefault()
    if (!event.repeat) action()
  },
  // Some browsers click when the space bar comes up, even if its press was prevented.
  onKeyUp(event: KeyboardEvent) {
    if (isPressKey(event)) event.preventDefault()
  },
})

/**
 * Keeps the click of a touch from hitting anything else. It goes to whatever lies under the finger
 * when that leaves, and something else may have taken the place of the touched element by then.
 */
export function keepClickFor(touched: Element): void {
  const stop = () => {
    window.removeEventListener('pointerdown', stop, true)
    window.removeEventListener('click', end, true)
  }
  const end = (click: globalThis.MouseEvent) => {
    if (!isOfPointer(click)) return
    stop()
    if (click.target instanceof Node && touched.contains(click.target)) return
    click.stopPropagation()
    click.preventDefault()
  }
  window.addEventListener('pointerdown', stop, true)
  window.addEventListener('click', end, true)
}

/**
 * Properties for an element that answers when a finger or a mouse goes down. With a mouse it waits
 * for the event that brings the count of clicks, a moment later.
 */
export function usePointerDown(answer: (touch: MouseEvent, pointerId: number) => void) {
  const mouseId = useRef<number>(undefined)
  return {
    onPointerDown(event: PointerEvent) {
      mouseId.current = event.pointerType === 'mouse' ? event.pointerId : undefined
      if (mouseId.current === undefined) answer(event, event.pointerId)
    },
    onMouseDown(event: MouseEvent) {
      const id = mouseId.current
      // Some screen readers press the mouse without its pointer.
      mouseId.current = undefined
      if (id !== undefined) answer(event, id)
    },
  }
}

/**
 * Properties for a button that must answer at once: it acts when the finger or the key goes down. A
 * click only counts without a touch before it, as from a screen reader. The action gets the touch,
 * if there was one; `onHold` tells whether the finger is still down.
 */
export function usePress(action: (touch?: MouseEvent) => void, onHold?: (isHeld: boolean) => void) {
  const isDown = useRef(false)
  const release = () => onHold?.(false)
  // An element that is hidden under a finger isn't told when that leaves.
  const letGo = useEffectEvent(release)
  useEffect(() => () => letGo(), [])
  const down = usePointerDown((event) => {
    if (event.button !== 0) return
    isDown.current = true
    keepClickFor(event.currentTarget)
    onHold?.(true)
    answerTouch(event, () => action(event))
  })
  return {
    [ACTS_ON_PRESS]: '',
    ...down,
    onPointerUp: release,
    onPointerLeave: release,
    onPointerCancel: release,
    ...pressedByKey(() => action()),
    onClick: (event: MouseEvent) => {
      const endsTouch = isDown.current && isOfPointer(event.nativeEvent)
      isDown.current = false
      if (!endsTouch) action()
    },
  }
}
