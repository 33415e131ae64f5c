import type { Piece } from '@tuvo/kiremo'
import { useEffect, useLayoutEffect } from 'react'
import { useEditorStore } from '../../store/editor'

/**
 * Shows another piece in the editor's views while a screen is open. The child's own piece waits
 * with its history and comes back when the screen closes. Answers whether the piece is there:
 * before that, the views would still show the child's own.
 */
export function useBorrowedEditor(piece: Piece | null): boolean {
  const isDraftLoaded = useEditorStore((state) => state.isDraftLoaded)
  const isLent = useEditorStore((state) => state.dictationSnapshot !== null)

  useEffect(() => {
    void useEditorStore.getState().initDraft()
  }, [])

  // A layout effect: of two screens that follow each other, the old one always gives back first.
  useLayoutEffect(() => {
    if (!isDraftLoaded || !piece) return
    const { beginDictation, endDictation } = useEditorStore.getState()
    beginDictation(piece)
    return endDictation
  }, [isDraftLoaded, piece])

  return isLent && piece !== null
}
