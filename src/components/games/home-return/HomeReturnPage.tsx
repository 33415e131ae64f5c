import { degreeRows, type HomeAnswer } from '@tuvo/kiremo'
import { joinClasses } from '@tuvo/ui'
import { Stand } from '@tuvo/ui/drawing/zunu'
import { useTranslation } from 'react-i18next'
import { levelName, type TextKey } from '../../../i18n'
import { LessonReturnChip } from '../../shell/LessonReturnChip'
import { PageNav } from '../../shell/PageNav'
import { Zunu3D } from '../../shell/Zunu3D'
import { LevelScalePicker } from '../LevelScalePicker'
import { LiveRunNotice } from '../live/LiveRunNotice'
import { useLiveHomeRun } from '../live/useLiveHomeRun'
import { HomeReference } from './HomeReference'
import { HomeRound } from './HomeRound'
import { type HomeReturnGame, useHomeReturn } from './useHomeReturn'
import './home-return.css'

/** The learning path reads both numbers from here. */
function Score({ correct, total }: HomeReturnGame['score']) {
  const { t } = useTranslation()
  return (
    <p className="home-score" data-testid="game-score" data-correct={correct} data-total={total}>
      <span>{t('games.homeReturn.scoreLabel')}</span> <strong>{correct}</strong>
      <small> / {total}</small>
    </p>
  )
}

function poseOf({ tune, answer, soundingNote }: HomeReturnGame) {
  const isAsked = tune && !answer && soundingNote < 0
  return isAsked ? 'pointing' : 'listening'
}

function Mascot({ game, task }: { game: HomeReturnGame; task: TextKey }) {
  const { t } = useTranslation()
  const { isCorrect } = game
  const verdict = isCorrect ? 'games.homeReturn.correct' : 'games.homeReturn.wrong'
  const says = isCorrect === undefined ? task : verdict
  return (
    <div className="home-mascot">
      <Stand>
        <Zunu3D
          size={150}
          mood={isCorrect ? 'cheer' : 'idle'}
          pose={isCorrect ? undefined : poseOf(game)}
          title={t('mascot.label')}
        />
      </Stand>
      <p className="g-bubble">{t(says)}</p>
    </div>
  )
}

/** The game inside a lesson step, whose screen has its own mascot and way back. */
function LessonGame({ isDone }: { isDone: boolean }) {
  const { t } = useTranslation()
  const game = useHomeReturn()
  const isTold = game.mustListenFirst || game.isCorrect !== undefined
  return (
    <section className="rv-page home-game is-embedded" data-testid="home-return-page">
      <PageNav embedded title={t('games.homeReturn.title')} right={<Score {...game.score} />} />
      <div className={joinClasses('home-stage', isTold && 'is-told')}>
        <HomeRound game={game} onAnswer={game.giveAnswer} isDone={isDone} />
        <HomeReference scaleId={game.scaleId} />
      </div>
    </section>
  )
}

/** Tells that a teacher sent these rounds, and how many are done. */
function LiveRun({ run }: { run: ReturnType<typeof useLiveHomeRun> }) {
  const { t } = useTranslation()
  if (!run.activityId) return null
  return (
    <div className="home-live">
      <LiveRunNotice run={run} runningKey="live.run.homeRunning" />
      <p data-testid="game-progress">
        {t('live.run.progress', { done: run.answered, total: run.rounds })}
      </p>
    </div>
  )
}

function OwnScreen({ seed }: { seed?: number }) {
  const { t } = useTranslation()
  const game = useHomeReturn(seed)
  const { level, scaleId, start } = game
  const run = useLiveHomeRun((sent) => start({ level: sent.level, scaleId: sent.scaleId }))
  const answer = (given: HomeAnswer) => {
    const isCorrect = game.giveAnswer(given)
    if (isCorrect !== undefined) run.report(isCorrect)
  }
  const degrees = degreeRows(level, scaleId).map((row) => row.degree)
  return (
    <main className="rv-page home-game" data-testid="home-return-page">
      <LessonReturnChip />
      <PageNav
        title={t('games.homeReturn.title')}
        sub={t('games.homeReturn.rowsLine', {
          level: levelName(level, t),
          degrees: degrees.join(' · '),
        })}
        right={<Score {...game.score} />}
      />
      <LiveRun run={run} />
      <div className="home-controls" role="group" aria-label={t('games.level')}>
        <LevelScalePicker
          testPrefix="game"
          level={level}
          scaleId={scaleId}
          onLevel={(chosen) => chosen !== level && start({ level: chosen })}
          onScale={(chosen) => chosen !== scaleId && start({ scaleId: chosen })}
        />
        <small className="g-hint">{t('games.homeReturn.scoreNote')}</small>
      </div>
      <div className="home-stage">
        <Mascot game={game} task={run.says ?? 'games.homeReturn.prompt'} />
        <HomeRound game={game} onAnswer={answer} isDone={run.isOver} />
        <HomeReference scaleId={scaleId} />
      </div>
    </main>
  )
}

interface HomeReturnPageProps {
  /** The same seed gives the same tunes. */
  seed?: number
  embedded?: boolean
  /** The lesson step around it is done: the way on is the one honey button then. */
  isDone?: boolean
}

/** "Did it come home?": a tune of four notes, and whether its last one is the home note. */
export default function HomeReturnPage({
  seed,
  embedded = false,
  isDone = false,
}: HomeReturnPageProps) {
  return embedded ? <LessonGame isDone={isDone} /> : <OwnScreen seed={seed} />
}
