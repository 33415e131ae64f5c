import {
  type KeyboardEvent,
  type MouseEvent,
  type PointerEvent,
  useEffect,
  useEffectEvent,
  useRef,
} from 'react'
import { isDoubleTap, mouseClicks } from './actOnce'
import { ACTS_ON_PRESS } from './taps'

/** Follows a finger beyond the edge of what it touched; where that fails it has to stay on it. */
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

/** Resolves when nothing is pressed: what moves away under a finger loses its click. */
export async function whenReleased(): Promise<void> {
  while (document.querySelector(':active')) await new Promise((resolve) => setTimeout(resolve, 50))
}

/** A later touch than this carries no time that could be trusted. */
const LATEST_MS = 1000

let answered: MouseEvent | undefined

/** Runs what answers a touch, so that `touchMs` knows it. */
export function answerTouch(touch: MouseEvent, action: () => void): void {
  answered = touch
  try {
    action()
  } finally {
    answered = undefined
  }
}

/**
 * The page's time at which the finger moved whose touch is being answered. A slow tablet answers late,
 * and a child that was in time must not pay for it.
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

/** Properties for a button that acts as the space bar or Enter comes down, once however long it stays. */
export const pressedByKey = (action: () => void) => ({
  onKeyDown(event: KeyboardEvent) {
    if (!isPressKey(event)) return
    event.preventDefault()
    if (!event.repeat) action()
  },
  // Some browsers click as the space bar comes up, whatever became of its press.
  onKeyUp(event: KeyboardEvent) {
    if (isPressKey(event)) event.preventDefault()
  },
})

/**
 * A finger's click goes to what lies under it when it leaves. What has answered before may be gone
 * by then, and nobody has touched what took its place.
 */
export function keepClickFor(touched: Element): void {
  const stop = () => {
    window.removeEventListener('pointerdown', stop, true)
    window.removeEventListener('click', end, true)
  }
  const end = (click: globalThis.MouseEvent) => {
    if (click.detail === 0) return
    stop()
    if (click.target instanceof Node && touched.contains(click.target)) return
    click.stopPropagation()
    click.preventDefault()
  }
  window.addEventListener('pointerdown', stop, true)
  window.addEventListener('click', end, true)
}

/**
 * Properties for what answers as a finger comes down, or a mouse: that one a moment later, when the
 * system has counted its click.
 */
export function usePointerDown(answer: (touch: MouseEvent, pointerId: number) => void) {
  const mouseId = useRef<number>(undefined)
  return {
    onPointerDown(event: PointerEvent) {
      mouseId.current = event.pointerType === 'mouse' ? event.pointerId : undefined
      if (mouseId.current === undefined) answer(event, event.pointerId)
    },
    onMouseDown(event: MouseEvent) {
      if (mouseId.current !== undefined) answer(event, mouseId.current)
    },
  }
}

/**
 * Properties for a button that must answer at once: it acts as the finger or the key comes down,
 * and on a click only when that click is not the end of the same touch (screen reader). The action
 * learns of the touch, where there was one; `onHold` follows whether the finger is still there.
 */
export function usePress(action: (touch?: MouseEvent) => void, onHold?: (isHeld: boolean) => void) {
  const isDown = useRef(false)
  const release = () => onHold?.(false)
  // What goes to sleep under a finger never learns that it has left.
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
      const endsTouch = isDown.current && event.detail > 0
      isDown.current = false
      if (!endsTouch) action()
    },
  }
}
