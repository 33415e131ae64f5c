import { type PointerEvent, useRef } from 'react'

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

/** Follows one finger on an area. Locking it stops only new strokes, never the one under way. */
export function usePointerTrail<Area extends Element>(
  isDisabled: boolean,
  handlers: TrailHandlers,
) {
  const ref = useRef<Area>(null)
  const followed = useRef<number>(undefined)
  const follows = (event: PointerEvent) => followed.current === event.pointerId
  const point = (event: PointerEvent) => pointOf(event, ref.current ?? event.currentTarget)
  return {
    ref,
    onPointerDown(event: PointerEvent) {
      if (isDisabled || followed.current !== undefined || !event.isPrimary) return
      followed.current = event.pointerId
      try {
        event.currentTarget.setPointerCapture(event.pointerId)
      } catch {
        // The finger is followed all the same while it stays on the area.
      }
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
