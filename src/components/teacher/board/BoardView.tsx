import { activityItemCount, type LessonPack, latestFirst } from '@tuvo/lessons'
import { Button } from '@tuvo/ui'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { useUiLanguage } from '../../../i18n'
import { useDesk } from '../../../store/desk'
import { useLiveTeacher } from '../../../store/liveTeacher'
import { PieceViewer } from '../../live/PieceViewer'
import { StepNav } from '../pack/StepNav'
import { stepText } from '../pack/stepText'
import './board.css'

/** How many are there, and how many have answered what was sent last. */
function LiveCounts() {
  const { t } = useTranslation()
  const { transport, online, activities } = useLiveTeacher()
  if (!transport) return null
  const [newest] = latestFirst(activities)
  return (
    <p className="class-board-counts" role="status">
      {t('teacher.board.liveCounts', {
        online: online.size,
        done: newest?.results.size ?? 0,
        columns: newest ? activityItemCount(newest.activity) : 0,
      })}
    </p>
  )
}

function BoardStep({ step }: { step: LessonPack['steps'][number] }) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  if (step.kind === 'example') return <PieceViewer file={step.file} showBadge={false} />
  return <p className="class-board-text">{stepText(step, language, t)}</p>
}

/** One step alone, to be read from the last row. */
export function BoardView() {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const { week, pack, stepIndex, init, setBoard } = useDesk()
  const step = pack?.steps[stepIndex]

  useEffect(() => {
    void init()
  }, [init])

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
        {step && <BoardStep key={`${week} ${stepIndex}`} step={step} />}
        {!pack && <p className="class-board-text">{t('teacher.board.noPack')}</p>}
      </div>
      <LiveCounts />
    </main>
  )
}
