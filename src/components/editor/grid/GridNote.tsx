import { type PieceNote, soundsAt } from '@tuvo/kiremo'
import { joinClasses, stoneClass } from '@tuvo/ui'
import type { CSSProperties } from 'react'
import { useTranslation } from 'react-i18next'
import { useEditorStore } from '../../../store/editor'

export interface SpanStyle extends CSSProperties {
  '--step': number
  '--len': number
}

interface GridNoteProps {
  note: PieceNote
  /** The steps it fills on the board, which ends with the cycle. */
  len: number
  degree: number | null
  label: string
  /** What is written on the stone. */
  text: string
  isCorrect?: boolean
}

function Mark({ isCorrect }: { isCorrect: boolean }) {
  const { t } = useTranslation()
  return (
    <span
      className="board-mark"
      role="img"
      aria-label={t(isCorrect ? 'games.dictation.markOk' : 'games.dictation.markBad')}
    >
      {isCorrect ? '✓' : '✕'}
    </span>
  )
}

/** One stone, as long as its note. It is lit while it sounds. */
export function GridNote({ note, len, degree, label, text, isCorrect }: GridNoteProps) {
  const isLit = useEditorStore(
    ({ isPlaying, piece, currentPlaySection, currentPlayStep }) =>
      isPlaying && currentPlaySection === piece.current && soundsAt(note, currentPlayStep),
  )
  const style: SpanStyle = { '--step': note.step, '--len': len }
  return (
    <span
      className={joinClasses(
        stoneClass(degree, { plaka: false, ek: 'board-note' }),
        isLit && 'is-lit',
        isCorrect && 'is-correct',
        isCorrect === false && 'is-wrong',
      )}
      style={style}
      role="gridcell"
      aria-label={label}
    >
      {text}
      {isCorrect !== undefined && <Mark isCorrect={isCorrect} />}
    </span>
  )
}
