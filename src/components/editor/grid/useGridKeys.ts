import { noteAt } from '@tuvo/kiremo'
import type { PitchRow } from '@tuvo/theory'
import { type KeyboardEvent, useEffect, useId, useState } from 'react'
import { useEditorStore } from '../../../store/editor'
import { focusedPlace, type GridPlace, movedPlace } from './places'
import { shownMelody, toggleNote } from './useGridPointer'

function lengthen({ p, step }: GridPlace): void {
  const note = noteAt(shownMelody(), p, step)
  if (note) useEditorStore.getState().extendNote(p, note.step, note.len + 1)
}

/** The grid's keys, and the cell they act on. */
export function useGridKeys(
  rows: readonly PitchRow[],
  steps: number,
  onPreviewPitch?: (p: number) => void,
) {
  const [moved, setMoved] = useState<GridPlace | null>(null)
  const focus = focusedPlace(moved, rows, steps)
  const focusId = useId()

  useEffect(() => {
    if (moved)
      document.getElementById(focusId)?.scrollIntoView({ block: 'nearest', inline: 'nearest' })
  }, [moved, focusId])

  const act = (key: string, isShifted: boolean, place: GridPlace): boolean => {
    if (key === 'ArrowRight' && isShifted) lengthen(place)
    else if (key === ' ' || key === 'Enter') toggleNote(place, onPreviewPitch)
    else if (key === 'Delete' || key === 'Backspace')
      useEditorStore.getState().removeNote(place.p, place.step)
    else {
      const next = movedPlace(key, place, rows, steps)
      if (next) setMoved(next)
      return next !== null
    }
    return true
  }

  const onKeyDown = (event: KeyboardEvent) => {
    if (focus && act(event.key, event.shiftKey, focus)) event.preventDefault()
  }
  return { focus, focusId, onKeyDown }
}
