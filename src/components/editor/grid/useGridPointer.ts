import { noteAt, type PieceNote } from '@tuvo/kiremo'
import type { PitchRow } from '@tuvo/theory'
import { type PointerEvent, type RefObject, useRef } from 'react'
import { useEditorStore } from '../../../store/editor'
import { type GridPlace, lengthTo, placeAt } from './places'

/** The melody that the grid shows and edits. */
export function shownMelody(): readonly PieceNote[] {
  const { piece } = useEditorStore.getState()
  return piece.sections[piece.current]?.melody ?? []
}

/** Places a stone where none sounds, else takes away the one that does. Answers whether it placed one. */
export function toggleNote({ p, step }: GridPlace, onPreviewPitch?: (p: number) => void): boolean {
  const { placeNote, removeNote } = useEditorStore.getState()
  if (noteAt(shownMelody(), p, step)) {
    removeNote(p, step)
    return false
  }
  // The sound comes first: the ear notices a delay sooner than the eye.
  onPreviewPitch?.(p)
  placeNote(p, step)
  return true
}

/** Tapping places and removes stones; pulling on makes a fresh stone longer. */
export function useGridPointer(
  cells: RefObject<HTMLElement | null>,
  rows: readonly PitchRow[],
  steps: number,
  onPreviewPitch?: (p: number) => void,
) {
  /** The fresh stone under each finger. */
  const pulled = useRef(new Map<number, GridPlace>())
  const letGo = ({ pointerId }: PointerEvent) => pulled.current.delete(pointerId)

  return {
    onPointerDown(event: PointerEvent<HTMLElement>) {
      if (event.button !== 0 || !cells.current) return
      const { clientX, clientY, pointerId, currentTarget } = event
      const box = cells.current.getBoundingClientRect()
      const place = placeAt(clientX, clientY, box, rows, steps)
      if (!place || !toggleNote(place, onPreviewPitch)) return
      pulled.current.set(pointerId, place)
      currentTarget.setPointerCapture(pointerId)
    },
    onPointerMove({ pointerId, clientX }: PointerEvent) {
      const place = pulled.current.get(pointerId)
      const box = cells.current?.getBoundingClientRect()
      if (!place || !box?.width) return
      const length = lengthTo(clientX, place.step, box, steps)
      useEditorStore.getState().extendNote(place.p, place.step, length)
    },
    onPointerUp: letGo,
    onPointerCancel: letGo,
  }
}
