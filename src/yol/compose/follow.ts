import { useEditorStore } from '../../store/editor'
import { writeLessonPieceDraft } from './drafts'

const AUTOSAVE_MS = 250

/** Only a borrowed piece is the lesson's. */
export function keepLessonPiece(chainKey: string): void {
  const { piece, dictationSnapshot } = useEditorStore.getState()
  if (dictationSnapshot) writeLessonPieceDraft(chainKey, piece)
}

/** Writes the piece down while it changes, also under a child that taps without a pause. */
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
