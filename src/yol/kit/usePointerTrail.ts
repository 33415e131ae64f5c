import { type FocusEvent, type KeyboardEvent, type PointerEvent, useRef } from 'react'
import { capturePointer, isPressKey } from '../../platform'
import './key-finger.css'

/** A point of the finger's way: 0 to 1 across the area, and its time in seconds. */
export interface TrailPoint {
  x: number
  y: number
  t: number
}

interface TrailHandlers {
  down: (point: TrailPoint) => void
  move: (point: TrailPoint) => void
  up: (point: TrailPoint) => void
  cancel: () => void
}

/** How many places the arrow keys find on an area. */
interface KeyGrid {
  columns: number
  rows?: number
}

const arrows: Record<string, [x: number, y: number]> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
}

/** Buttons that stand on an area keep their own keys. */
const isOnArea = (event: KeyboardEvent | FocusEvent) => event.target === event.currentTarget

const within = (value: number) => Math.min(1, Math.max(0, value))

function pointOf({ clientX, clientY, timeStamp }: PointerEvent, area: Element): TrailPoint {
  const { left, top, width, height } = area.getBoundingClientRect()
  const ms = Number.isFinite(timeStamp) && timeStamp > 0 ? timeStamp : performance.now()
  return {
    x: within((clientX - left) / Math.max(1, width)),
    y: within((clientY - top) / Math.max(1, height)),
    t: ms / 1000,
  }
}

/** The keyboard's finger: arrows move it, the space bar puts it down and lifts it again. */
function useKeyFinger(
  isDisabled: boolean,
  handlers: TrailHandlers,
  field: () => HTMLElement | null,
  { columns, rows = 1 }: KeyGrid,
) {
  const finger = useRef({ column: 0, row: Math.floor(rows / 2), isDown: false })
  const show = () => {
    const { column, row, isDown } = finger.current
    const point = { x: (column + 0.5) / columns, y: (row + 0.5) / rows }
    field()?.style.setProperty('--finger-x', String(point.x))
    field()?.style.setProperty('--finger-y', String(point.y))
    field()?.setAttribute('data-finger', isDown ? 'down' : 'up')
    return { ...point, t: performance.now() / 1000 }
  }
  return {
    onKeyDown(event: KeyboardEvent) {
      if (!isOnArea(event)) return
      const at = finger.current
      const way = arrows[event.key]
      if (way) {
        event.preventDefault()
        at.column = Math.min(columns - 1, Math.max(0, at.column + way[0]))
        at.row = Math.min(rows - 1, Math.max(0, at.row + way[1]))
        const point = show()
        if (at.isDown) handlers.move(point)
      } else if (isPressKey(event)) {
        event.preventDefault()
        if (event.repeat || (isDisabled && !at.isDown)) return
        at.isDown = !at.isDown
        const point = show()
        if (at.isDown) handlers.down(point)
        else handlers.up(point)
      }
    },
    onFocus(event: FocusEvent) {
      if (isOnArea(event)) show()
    },
    onBlur() {
      if (!finger.current.isDown) return
      finger.current.isDown = false
      handlers.cancel()
    },
  }
}

/**
 * Follows one finger on an area, or the keyboard's. Locking it stops only new strokes, never the
 * one under way.
 */
export function usePointerTrail<Area extends HTMLElement>(
  isDisabled: boolean,
  handlers: TrailHandlers,
  keys: KeyGrid = { columns: 8, rows: 8 },
) {
  const ref = useRef<Area>(null)
  const keyFinger = useKeyFinger(isDisabled, handlers, () => ref.current, keys)
  const followed = useRef<number>(undefined)
  const follows = (event: PointerEvent) => followed.current === event.pointerId
  const point = (event: PointerEvent) => pointOf(event, ref.current ?? event.currentTarget)
  return {
    ref,
    ...keyFinger,
    onPointerDown(event: PointerEvent) {
      if (isDisabled || followed.current !== undefined || !event.isPrimary) return
      followed.current = event.pointerId
      capturePointer(event)
      handlers.down(point(event))
    },
    onPointerMove(event: PointerEvent) {
      if (follows(event)) handlers.move(point(event))
    },
    onPointerUp(event: PointerEvent) {
      if (!follows(event)) return
      followed.current = undefined
      handlers.up(point(event))
    },
    onPointerCancel(event: PointerEvent) {
      if (!follows(event)) return
      followed.current = undefined
      handlers.cancel()
    },
  }
}
