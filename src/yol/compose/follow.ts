import { useEditorStore } from '../../store/editor'
import { writeLessonPieceDraft } from './drafts'

const AUTOSAVE_MS = 250

/** Keeps the piece in the editor, unless that is the child's own again. */
export function keepLessonPiece(chainKey: string): void {
  const { piece, dictationSnapshot } = useEditorStore.getState()
  if (dictationSnapshot) writeLessonPieceDraft(chainKey, piece)
}

/**
 * Writes the piece down while it changes. The timer isn't restarted: a child may tap without a
 * pause.
 */
export function followLessonPiece(chainKey: string): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined
  const keepSoon = () => {
    timer ??= setTimeout(() => {
      timer = undefined
      keepLessonPiece(chainKey)
    }, AUTOSAVE_MS)
  }
  keepSoon()
  const stop = useEditorStore.subscribe(({ piece }, before) => {
    if (piece !== before.piece) keepSoon()
  })
  return () => {
    stop()
    clearTimeout(timer)
  }
}
