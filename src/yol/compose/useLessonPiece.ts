import { emptyPieceFromSettings, type Piece } from '@tuvo/kiremo'
import type { LessonPack } from '@tuvo/lessons'
import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react'
import { useBorrowedEditor } from '../../components/editor'
import { useUiLanguage } from '../../i18n'
import { useEditorStore } from '../../store/editor'
import { onLessonPieceFound, readLessonPieceDraft } from './drafts'
import { followLessonPiece, keepLessonPiece } from './follow'

interface LessonPieceProps {
  pack: LessonPack
  view: 'grid' | 'staff'
  lessonId: string
  chainKey: string
}

/** A piece that sounds as fast as everything else in the lesson, whenever it was begun. */
function atTempoOf({ tempo: bpm }: LessonPack, { time, ...piece }: Piece): Piece {
  return { ...piece, time: { ...time, tempo: { ...time.tempo, bpm } } }
}

/**
 * Puts the lesson's piece into the editor, and keeps what the child makes of it. Answers the piece
 * as it was when the step began; before it is there, the editor's views would still show the
 * child's own.
 */
export function useLessonPiece(props: LessonPieceProps): Piece | undefined {
  const { pack, view, lessonId, chainKey } = props
  const language = useUiLanguage()
  const [opening, setOpening] = useState<Piece | null>(null)
  const open = useEffectEvent(() =>
    setOpening(
      atTempoOf(
        pack,
        readLessonPieceDraft(lessonId, chainKey, pack) ??
          emptyPieceFromSettings(pack, pack.title[language]),
      ),
    ),
  )

  // Stands before the loan: at the end the piece is written down first and given back then.
  useLayoutEffect(() => () => keepLessonPiece(chainKey), [chainKey])
  // Not while drawing: only then has the editor of the step before written down its last stone.
  useLayoutEffect(() => open(), [])
  // A slow tablet may find only now what was written before its battery died.
  useEffect(() => onLessonPieceFound(chainKey, open, () => keepLessonPiece(chainKey)), [chainKey])
  const isReady = useBorrowedEditor(opening)
  useEffect(() => (isReady ? followLessonPiece(chainKey) : undefined), [isReady, chainKey])

  useEffect(() => {
    if (isReady) useEditorStore.getState().setView(view)
  }, [isReady, view])

  return isReady && opening ? opening : undefined
}
