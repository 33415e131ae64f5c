import { type CSSProperties, type MouseEvent, type PointerEvent, useRef, useState } from 'react'
import {
  ACTS_ON_PRESS,
  capturePointer,
  isOfPointer,
  keepClickFor,
  pressedByKey,
} from '../../platform'
import { isUnmeant } from './doubleTap'

/** A finger that moves less than this has tapped. */
const THRESHOLD_PX = 10

interface Move<Piece> {
  piece: Piece
  dx: number
  dy: number
}

interface DragOptions<Piece> {
  disabled: boolean
  /** As soon as the finger is on the piece: what sounds, sounds now. */
  onTouch?: (piece: Piece) => void
  onTap: (piece: Piece) => void
  /**
   * Gets the element on which the finger has left the piece. Games mark the parts of their boards
   * with "data-" attributes.
   */
  onDrop: (piece: Piece, on: Element | null) => void
}

/** What lies under the finger besides the piece that it carries. */
function elementBelow(event: PointerEvent, carried: HTMLElement): Element | null {
  carried.style.visibility = 'hidden'
  const below = document.elementFromPoint(event.clientX, event.clientY)
  carried.style.visibility = ''
  return below
}

/** Pieces that can be tapped, or carried to their place; by keyboard they are tapped. */
export function useDrag<Piece>({ disabled, onTouch, onTap, onDrop }: DragOptions<Piece>) {
  const [drag, setDrag] = useState<Move<Piece>>()
  const start = useRef<{ id: number; x: number; y: number }>(undefined)

  const tap = (piece: Piece) => {
    if (disabled) return
    onTouch?.(piece)
    onTap(piece)
  }
  const pieceProps = (piece: Piece) => ({
    [ACTS_ON_PRESS]: '',
    ...pressedByKey(() => tap(piece)),
    style: (drag?.piece === piece
      ? { transform: `translate(${drag.dx}px, ${drag.dy}px)`, zIndex: 5, touchAction: 'none' }
      : { touchAction: 'none' }) as CSSProperties,
    onPointerDown(event: PointerEvent<HTMLElement>) {
      // A thumb may rest on the glass; only a second finger on the pieces is one too many.
      const isSecond = start.current !== undefined && !event.isPrimary
      if (disabled || isSecond || event.button !== 0) return
      start.current = { id: event.pointerId, x: event.clientX, y: event.clientY }
      capturePointer(event)
      keepClickFor(event.currentTarget)
      onTouch?.(piece)
    },
    onPointerMove(event: PointerEvent<HTMLElement>) {
      const from = start.current
      if (from?.id !== event.pointerId) return
      const dx = event.clientX - from.x
      const dy = event.clientY - from.y
      if (drag || Math.hypot(dx, dy) >= THRESHOLD_PX) setDrag({ piece, dx, dy })
    },
    onPointerUp(event: PointerEvent<HTMLElement>) {
      if (start.current?.id !== event.pointerId) return
      start.current = undefined
      if (!drag) return isUnmeant(event) ? undefined : onTap(piece)
      const below = elementBelow(event, event.currentTarget)
      setDrag(undefined)
      onDrop(piece, below)
    },
    onPointerCancel(event: PointerEvent) {
      if (start.current?.id !== event.pointerId) return
      start.current = undefined
      setDrag(undefined)
    },
    onClick(event: MouseEvent) {
      event.stopPropagation()
      // Only screen readers click without a pointer.
      if (!isOfPointer(event.nativeEvent)) tap(piece)
    },
  })
  return { pieceProps, dragged: drag?.piece }
}

export type Drag<Piece> = ReturnType<typeof useDrag<Piece>>
