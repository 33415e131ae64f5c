import { emptyPieceFromSettings, type Piece } from '@tuvo/kiremo'
import type { LessonPack } from '@tuvo/lessons'
import { useEffect, useLayoutEffect, useState } from 'react'
import { useBorrowedEditor } from '../../components/editor'
import { useUiLanguage } from '../../i18n'
import { useEditorStore } from '../../store/editor'
import { useOneShot } from '../kit/useOneShot'
import { readLessonPieceDraft, writeLessonPieceDraft } from './drafts'

const AUTOSAVE_MS = 250

interface LessonPieceProps {
  pack: LessonPack
  view: 'grid' | 'staff'
  lessonId: string
  chainKey: string
}

interface LessonPiece {
  /** Before this the editor's views would still show the child's own piece. */
  isReady: boolean
  /** As it was when the step began. */
  opening: Piece
}

/** Only a borrowed piece is the lesson's. */
function keepDraft(lessonId: string, chainKey: string): void {
  const { piece, dictationSnapshot } = useEditorStore.getState()
  if (dictationSnapshot) writeLessonPieceDraft(lessonId, chainKey, piece)
}

/** Puts the lesson's piece into the editor, and keeps what the child makes of it. */
export function useLessonPiece({ pack, view, lessonId, chainKey }: LessonPieceProps): LessonPiece {
  const language = useUiLanguage()
  const [opening] = useState(
    () =>
      readLessonPieceDraft(lessonId, chainKey, pack) ??
      emptyPieceFromSettings(pack, pack.title[language]),
  )

  // Stands before the loan: at the end the piece is written down first and given back then.
  useLayoutEffect(() => () => keepDraft(lessonId, chainKey), [lessonId, chainKey])
  const isReady = useBorrowedEditor(opening)
  const piece = useEditorStore((state) => state.piece)
  useOneShot(isReady ? AUTOSAVE_MS : undefined, () => keepDraft(lessonId, chainKey), piece)

  useEffect(() => {
    if (isReady) useEditorStore.getState().setView(view)
  }, [isReady, view])

  return { isReady, opening }
}
