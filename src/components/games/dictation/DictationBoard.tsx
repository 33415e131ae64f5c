import type { DictationScore } from '@tuvo/kiremo'
import { resolveScale } from '@tuvo/theory'
import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useEditorStore } from '../../../store/editor'
import { Grid } from '../../editor'
import type { Dictation } from './useDictation'

function Explanation({ score }: { score: DictationScore }) {
  const { t } = useTranslation()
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

/** The grid on which a question is answered or written; a checked answer shows its marks. */
export function DictationBoard({ dictation }: { dictation: Dictation }) {
  const { t } = useTranslation()
  const scaleId = useEditorStore(({ piece }) => piece.scaleId)
  const score = dictation.open?.score
  const board = useRef<HTMLElement>(null)
  // A set is opened from the bottom of the screen.
  useEffect(() => {
    board.current?.scrollIntoView({ block: 'nearest' })
  }, [])
  return (
    <section ref={board} className="dictation-board" aria-label={t('games.dictation.boardLabel')}>
      <Grid
        onPreviewPitch={(p) => dictation.preview(p, resolveScale(scaleId).system)}
        review={score && { marks: score.marks, ghosts: score.missed }}
      />
      {score && <Explanation score={score} />}
    </section>
  )
}
