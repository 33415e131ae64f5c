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

/** Gives a piece the tempo of the lesson, also if it was begun at another one. */
function atTempoOf({ tempo: bpm }: LessonPack, { time, ...piece }: Piece): Piece {
  return { ...piece, time: { ...time, tempo: { ...time.tempo, bpm } } }
}

/**
 * Puts the lesson's piece into the editor, and keeps what the child makes of it. Answers the piece
 * as it was when the step began, and nothing while the editor still holds the child's own.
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

  // This must come before `useBorrowedEditor`: when the step ends, the piece has to be written down
  // before the editor gets the child's own back.
  useLayoutEffect(() => () => keepLessonPiece(chainKey), [chainKey])
  // Not during the render: the editor of the step before writes down its last stone only after it.
  useLayoutEffect(() => open(), [])
  // On a slow tablet the database may answer only now, with stones from before its battery died.
  useEffect(() => onLessonPieceFound(chainKey, open, () => keepLessonPiece(chainKey)), [chainKey])
  const isReady = useBorrowedEditor(opening)
  useEffect(() => (isReady ? followLessonPiece(chainKey) : undefined), [isReady, chainKey])

  useEffect(() => {
    if (isReady) useEditorStore.getState().setView(view)
  }, [isReady, view])

  return isReady && opening ? opening : undefined
}
