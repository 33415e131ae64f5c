import { useEditorStore } from '../../../store/editor'
import type { Dictation } from './useDictation'

export type Move = 'start' | 'listen' | 'write' | 'check' | 'next'

/** What the child does next; null while a teacher writes. */
export function useNextMove({ open, progress, isAuthoring, isSounding }: Dictation): Move | null {
  const hasStones = useEditorStore(({ piece }) =>
    Boolean(piece.sections[piece.current]?.melody.length),
  )
  if (isAuthoring) return null
  if (!open) return 'start'
  if (open.score) return progress ? 'next' : 'start'
  if (isSounding) return 'listen'
  return hasStones ? 'check' : 'write'
}
