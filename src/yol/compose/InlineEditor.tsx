import type { Piece } from '@tuvo/kiremo'
import type { GridCheck, LessonPack } from '@tuvo/lessons'
import { Button } from '@tuvo/ui'
import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useGameAudio } from '../../audio'
import { PieceBoard, scrollTogether } from '../../components/editor'
import { IkonKaydet, IkonOynat } from '../../components/ikon'
import { type TextKey, useUiLanguage } from '../../i18n'
import { type SaveOutcome, saveLessonPiece } from '../../library'
import { useEditorStore } from '../../store/editor'
import { SilenceNote } from '../kit/SilenceNote'
import { useHearing } from '../kit/useHearing'
import { lessonPieceId } from './drafts'
import { melodyOf, missingIn } from './judge'
import type { MissingRule } from './rules'
import { useInlineMaxHeight } from './useInlineMaxHeight'
import { useLessonPiece } from './useLessonPiece'
import './inline-editor.css'
import './low-board.css'

interface InlineEditorProps {
  pack: LessonPack
  view: 'grid' | 'staff'
  lessonId: string
  /** Steps with the same key go on with one piece. */
  sessionKey: string
  check?: GridCheck
  /** Another tune sounds, so the piece can't be played yet. */
  isWaiting?: boolean
  /** The piece begins to sound, or has ended. */
  onPlaying?: (isPlaying: boolean) => void
  onPassed?: () => void
  onMissing?: (rule: MissingRule) => void
  /** The piece must change before it can pass. */
  mustEdit?: boolean
  /** The step is done: the way on is the one honey button then. */
  isDone?: boolean
}

const saveNotes: Partial<Record<SaveOutcome['status'], TextKey>> = {
  saved: 'yol.saved',
  empty: 'yol.saveEmpty',
  unavailable: 'yol.saveFailed',
  failed: 'yol.saveFailed',
}

/** The small editor in which a lesson's piece is written, played and kept. */
export function InlineEditor({
  pack,
  view,
  lessonId,
  sessionKey,
  check,
  isWaiting = false,
  onPlaying,
  onPassed,
  onMissing,
  mustEdit = false,
  isDone = false,
}: InlineEditorProps) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const audio = useGameAudio()
  const editor = useRef<HTMLDivElement>(null)
  const opening = useLessonPiece({ pack, view, lessonId, chainKey: sessionKey })
  const missingNow = (piece: Piece, rules: GridCheck): MissingRule | undefined => {
    const isUnchanged = mustEdit && opening && melodyOf(piece) === melodyOf(opening)
    return isUnchanged ? 'edit' : missingIn(piece, rules)
  }
  const isEmpty = useEditorStore(({ piece }) => melodyOf(piece).length === 0)
  /** Saving is what is left to do. */
  const isToSave = useEditorStore(({ piece }) => check?.saved === true && !missingNow(piece, check))
  const [isPlaying, setIsPlaying] = useState(false)
  const hearing = useHearing()
  const [saveStatus, setSaveStatus] = useState<SaveOutcome['status']>()
  useInlineMaxHeight(editor)

  if (!opening) return null

  /** Whether the piece keeps the rules. If it doesn't, says at once what is missing. */
  const passes = (piece: Piece): boolean => {
    if (!check) return false
    const missing = missingNow(piece, check)
    if (missing) onMissing?.(missing)
    return !missing
  }

  const report = (isOn: boolean) => {
    setIsPlaying(isOn)
    onPlaying?.(isOn)
  }

  const play = () => {
    const { piece } = useEditorStore.getState()
    const willPass = passes(piece) && !check?.saved
    report(true)
    audio.playPieceOnce(piece, (heard) => {
      report(false)
      if (hearing.counts(heard) && willPass) onPassed?.()
    })
  }

  const save = async () => {
    const { piece } = useEditorStore.getState()
    const title = `${pack.title[language]} · ${pack.week}`
    const { status } = await saveLessonPiece(piece, lessonPieceId(sessionKey), title)
    setSaveStatus(status)
    if (check?.saved && passes(piece) && status === 'saved') onPassed?.()
  }

  const saveNote = saveStatus && saveNotes[saveStatus]
  return (
    <div ref={editor} className="inline-editor" data-view={view} data-testid="yol-inline-editor">
      <div className="inline-board low-board" onScrollCapture={scrollTogether}>
        <PieceBoard onPreviewPitch={(p) => audio.preview(p, opening.pitchSystem)} />
      </div>
      <div className="inline-actions">
        <Button
          isPrimary={!isDone && !isToSave}
          disabled={isPlaying || isWaiting || isEmpty}
          onClick={play}
        >
          <IkonOynat />
          {t('yol.playMine')}
        </Button>
        <Button isPrimary={!isDone && isToSave} disabled={isEmpty} onClick={save}>
          <IkonKaydet />
          {t('yol.saveMine')}
        </Button>
        <SilenceNote note={hearing.note} />
        {saveNote && (
          <p className="inline-note" role="status">
            {t(saveNote)}
          </p>
        )}
      </div>
    </div>
  )
}
