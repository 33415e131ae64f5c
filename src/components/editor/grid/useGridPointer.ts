import { noteAt, type PieceNote } from '@tuvo/kiremo'
import type { PitchRow } from '@tuvo/theory'
import { type PointerEvent, type RefObject, useRef } from 'react'
import { DOUBLE_TAP_MS } from '../../../platform'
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

const SCROLL_BEGINS_MS = 150

/** Takes the last change back if the page begins to scroll: the finger didn't mean a stone. */
function undoIfScrolling(): void {
  const forget = () => document.removeEventListener('scroll', takeBack, true)
  const takeBack = () => {
    forget()
    useEditorStore.getState().undo()
  }
  document.addEventListener('scroll', takeBack, true)
  setTimeout(forget, SCROLL_BEGINS_MS)
}

/** Tapping places and removes stones; pulling on makes a fresh stone longer. */
export function useGridPointer(
  cells: RefObject<HTMLElement | null>,
  rows: readonly PitchRow[],
  steps: number,
  onPreviewPitch?: (p: number) => void,
  wantedSteps?: readonly number[],
) {
  /** What each finger that is down has touched. */
  const touched = useRef(new Map<number, GridPlace & { isFresh: boolean }>())

  /** The last finger that placed or removed a stone: the second half of a double tap undoes neither. */
  const latest = useRef<GridPlace & { ms: number; isFresh: boolean }>(undefined)
  const toggle = (place: GridPlace, { pointerType, timeStamp: ms }: PointerEvent): boolean => {
    const last = latest.current
    const isSame = last?.p === place.p && last.step === place.step
    // A mouse doesn't double-tap by mistake.
    if (isSame && ms - last.ms < DOUBLE_TAP_MS && pointerType !== 'mouse') return last.isFresh
    const isFresh = toggleNote(place, onPreviewPitch)
    latest.current = { ...place, ms, isFresh }
    return isFresh
  }

  return {
    onPointerDown(event: PointerEvent<Element>) {
      const { button, clientX, clientY, pointerId, currentTarget } = event
      if (button !== 0 || !cells.current) return
      const box = cells.current.getBoundingClientRect()
      const place = placeAt(clientX, clientY, box, rows, steps, wantedSteps)
      if (!place) return
      touched.current.set(pointerId, { ...place, isFresh: toggle(place, event) })
      currentTarget.setPointerCapture(pointerId)
    },
    onPointerMove({ pointerId, clientX }: PointerEvent) {
      const stone = touched.current.get(pointerId)
      const box = cells.current?.getBoundingClientRect()
      if (!stone?.isFresh || !box?.width) return
      const length = lengthTo(clientX, stone.step, box, steps)
      useEditorStore.getState().extendNote(stone.p, stone.step, length)
    },
    onPointerUp({ pointerId }: PointerEvent) {
      touched.current.delete(pointerId)
    },
    onPointerCancel({ pointerId }: PointerEvent) {
      if (touched.current.delete(pointerId)) undoIfScrolling()
    },
  }
}
