import type { Piece } from '@tuvo/kiremo'
import { useEffect, useLayoutEffect } from 'react'
import { useEditorStore } from '../../store/editor'

/**
 * Shows another piece in the editor's views while a screen is open. The child's own piece waits
 * with its history, and comes back when the screen closes. Until this answers true, the views still
 * show the child's own.
 */
export function useBorrowedEditor(piece: Piece | null): boolean {
  const isDraftLoaded = useEditorStore((state) => state.isDraftLoaded)
  const isLent = useEditorStore((state) => state.dictationSnapshot !== null)

  useEffect(() => {
    void useEditorStore.getState().initDraft()
  }, [])

  // A layout effect, so that a screen gives the editor back before the next one borrows it.
  useLayoutEffect(() => {
    if (!isDraftLoaded || !piece) return
    const { beginDictation, endDictation } = useEditorStore.getState()
    beginDictation(piece)
    return endDictation
  }, [isDraftLoaded, piece])

  return isLent && piece !== null
}
