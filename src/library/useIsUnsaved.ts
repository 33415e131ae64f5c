import { pieceHasNotes, saveSignature } from '@tuvo/kiremo'
import { useDeferredValue, useMemo } from 'react'
import { useEditorStore } from '../store/editor'

/**
 * Whether the open piece has unsaved changes. It is compared later, so that stones appear at once.
 */
export function useIsUnsaved(): boolean {
  const piece = useDeferredValue(useEditorStore((state) => state.piece))
  const savedSig = useEditorStore((state) => state.savedSig)
  return useMemo(() => pieceHasNotes(piece) && saveSignature(piece) !== savedSig, [piece, savedSig])
}
