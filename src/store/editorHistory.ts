import type { Piece } from '@tuvo/kiremo'
import { cycleIdOfTime } from '@tuvo/theory'
import type { EditorHistory } from './editorState'

export const UNDO_LIMIT = 50

export function withHistory(history: EditorHistory) {
  const { undoStack, redoStack } = history
  return { ...history, canUndo: undoStack.length > 0, canRedo: redoStack.length > 0 }
}

export function freshHistory(piece: Piece) {
  return withHistory({ piece, undoStack: [], redoStack: [] })
}

export function edited({ piece, undoStack }: EditorHistory, next: Piece) {
  const kept = [...undoStack, piece].slice(-UNDO_LIMIT)
  return withHistory({ piece: next, undoStack: kept, redoStack: [] })
}

/**
 * Undo brings back notes, but keeps the title, the author and the tempo as they are now. Only if
 * the cycle changes with it, the tempo does, too.
 */
function withPresentDetails(earlier: Piece, { title, authorCode, time }: Piece): Piece {
  const isSameCycle = cycleIdOfTime(earlier.time) === cycleIdOfTime(time)
  return { ...earlier, title, authorCode, time: isSameCycle ? time : earlier.time }
}

/**
 * Gives the saved piece its new id in all steps of the history, so that undo never brings back the
 * old one.
 */
export function savedAs({ piece, undoStack, redoStack }: EditorHistory, from: string, id: string) {
  const asSaved = (earlier: Piece) => (earlier.id === from ? { ...earlier, id } : earlier)
  return {
    piece: asSaved(piece),
    undoStack: undoStack.map(asSaved),
    redoStack: redoStack.map(asSaved),
  }
}

export function undone({ piece, undoStack, redoStack }: EditorHistory) {
  const earlier = undoStack[undoStack.length - 1]
  if (!earlier) return null
  return withHistory({
    piece: withPresentDetails(earlier, piece),
    undoStack: undoStack.slice(0, -1),
    redoStack: [...redoStack, piece],
  })
}

export function redone({ piece, undoStack, redoStack }: EditorHistory) {
  const later = redoStack[redoStack.length - 1]
  if (!later) return null
  return withHistory({
    piece: withPresentDetails(later, piece),
    undoStack: [...undoStack, piece],
    redoStack: redoStack.slice(0, -1),
  })
}
