import { activityItemCount, type LessonPack, latestFirst } from '@tuvo/lessons'
import { Button, ButtonLink } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { guestStepHash } from '../../../address'
import { useLiveTeacher } from '../../../classroom/liveTeacher'
import { useUiLanguage } from '../../../i18n'
import { IkonOynat } from '../../ikon'
import { PieceViewer } from '../../live/PieceViewer'
import { isEarlier } from '../live/isEarlier'
import { StepNav } from '../pack/StepNav'
import { stepText } from '../pack/stepText'
import { useDeskPack } from '../pack/useDeskPack'
import './board.css'

/** How many children are there, and how many of them have answered what was sent last. */
function LiveCounts() {
  const { t } = useTranslation()
  const { transport, online, activities } = useLiveTeacher()
  if (!transport) return null
  const newest = latestFirst(activities).find((tracked) => !isEarlier(tracked))
  const answered =
    newest && activityItemCount(newest.activity) > 0 ? [...newest.results.keys()] : []
  const asked = newest && activityItemCount(newest.activity) > 0 ? [...online, ...answered] : []
  return (
    <p className="class-board-counts" role="status">
      {t('teacher.board.liveCounts', {
        online: online.size,
        done: answered.length,
        columns: new Set(asked).size,
      })}
    </p>
  )
}

/** What the step asks, and the button with which the class does it together. */
function BoardStep({ pack, index }: { pack: LessonPack; index: number }) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const step = pack.steps[index]
  if (step.kind === 'example') return <PieceViewer file={step.file} showBadge={false} />
  return (
    <>
      <p className="class-board-text">{stepText(step, language, t)}</p>
      {step.kind !== 'dictation_set' && (
        <ButtonLink isPrimary size="large" href={guestStepHash(pack.week, index, 'ogretmen')}>
          <IkonOynat />
          {t('yol.start')}
        </ButtonLink>
      )}
    </>
  )
}

/** One step alone, to be read from the last row. */
export function BoardView() {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const { week, pack, stepIndex, setBoard } = useDeskPack()
  const step = pack?.steps[stepIndex]

  return (
    <main className="rv-page class-board tema tema-gunduz" data-testid="board">
      <header>
        <Button size="large" onClick={() => setBoard(false)}>
          {t('teacher.board.exit')}
        </Button>
        {pack && <h1>{pack.title[language]}</h1>}
        {pack && step && (
          <div className="class-board-nav">
            <StepNav size="large">
              <strong>
                {t('teacher.pack.stepNo', { n: stepIndex + 1, total: pack.steps.length })}
              </strong>
            </StepNav>
          </div>
        )}
      </header>
      <div className="class-board-step">
        {pack && step && <BoardStep key={`${week} ${stepIndex}`} pack={pack} index={stepIndex} />}
        {!pack && <p className="class-board-text">{t('teacher.board.noPack')}</p>}
      </div>
      <LiveCounts />
    </main>
  )
}
