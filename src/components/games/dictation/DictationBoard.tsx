import type { DictationSettings } from '@tuvo/kiremo'
import { cycleById, groupStarts, levelRows, resolveScale } from '@tuvo/theory'
import { type CSSProperties, type ReactNode, useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useEditorStore } from '../../../store/editor'
import { Grid } from '../../editor'
import type { Dictation } from './useDictation'

/** How the answer was counted. */
export function Explanation({ dictation }: { dictation: Dictation }) {
  const { t } = useTranslation()
  const score = dictation.open?.score
  if (!score) return null
  const { correct, extra, missed, percent } = score
  return (
    <div className="dictation-explanation g-hint">
      <p role="status">
        {t('games.dictation.score', { correct, extra, missed: missed.length, percent })}
      </p>
      <ul>
        <li>{t('games.dictation.legendOk')}</li>
        <li>{t('games.dictation.legendBad')}</li>
        <li>{t('games.dictation.legendMissed')}</li>
      </ul>
    </div>
  )
}

/** The first steps of all beats, if the notes of the question only begin there. */
function beatsAskedFor({ open }: Dictation): number[] | undefined {
  if (!open) return undefined
  const beats = groupStarts(cycleById(open.question.cycleId))
  return open.question.notes.every(({ step }) => beats.includes(step)) ? beats : undefined
}

interface DictationBoardProps {
  dictation: Dictation
  children?: ReactNode
}

/** The grid on which a question is answered or written; a checked answer shows its marks. */
export function DictationBoard({ dictation, children }: DictationBoardProps) {
  const { t } = useTranslation()
  const scaleId = useEditorStore(({ piece }) => piece.scaleId)
  const score = dictation.open?.score
  const board = useRef<HTMLElement>(null)
  // The button that opens a set is at the bottom of the screen, so the board has to be scrolled to.
  useEffect(() => {
    board.current?.scrollIntoView({ block: 'nearest' })
  }, [])
  return (
    <section ref={board} className="dictation-board" aria-label={t('games.dictation.boardLabel')}>
      <Grid
        onPreviewPitch={(p) => dictation.preview(p, resolveScale(scaleId).system)}
        wantedSteps={beatsAskedFor(dictation)}
        review={score && { marks: score.marks, ghosts: score.missed }}
      />
      {children}
    </section>
  )
}

/** The back of the board, as large as the board of the next question. */
export function HiddenBoard({ level, scaleId }: Pick<DictationSettings, 'level' | 'scaleId'>) {
  const size = { '--rows': levelRows(level, scaleId).length } as CSSProperties
  return (
    <div className="dictation-board" aria-hidden="true">
      <div className="board" style={size}>
        <span className="board-back">?</span>
      </div>
    </div>
  )
}
