import { formatPercentsSummary } from '@tuvo/kiremo'
import { cycleById } from '@tuvo/theory'
import { joinClasses } from '@tuvo/ui'
import { type ReactNode, useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { levelName } from '../../../i18n'
import { LessonReturnChip } from '../../shell/LessonReturnChip'
import { PageNav } from '../../shell/PageNav'
import { LiveRunNotice } from '../live/LiveRunNotice'
import { useLiveDictationRun } from '../live/useLiveDictationRun'
import { TakeSetPanel } from '../sets/TakeSetPanel'
import { TeacherSetPanel } from '../sets/TeacherSetPanel'
import { DictationBoard, Explanation, HiddenBoard } from './DictationBoard'
import { DictationConfigBar } from './DictationConfigBar'
import { DictationMascot } from './DictationMascot'
import { DictationToolbar } from './DictationToolbar'
import { dictationInfo } from './dictationInfo'
import { type Dictation, useDictation } from './useDictation'
import { type Move, useNextMove } from './useNextMove'
import './dictation.css'

function Header({ dictation, embedded }: { dictation: Dictation; embedded: boolean }) {
  const { t } = useTranslation()
  const { open, progress, config } = dictation
  const { level, cycleId } = config
  return (
    <PageNav
      embedded={embedded}
      title={t('games.dictation.title')}
      sub={t('games.dictation.stepsLine', {
        level: levelName(level, t),
        kind: t(`games.dictation.${level === 'kutu' ? 'kindRhythm' : 'kindMelody'}`),
        steps: cycleById(cycleId).steps,
      })}
      right={
        open &&
        progress && (
          <span className="g-chip">
            {t('games.dictation.questionOf', { n: open.index + 1, total: progress.items.length })}
          </span>
        )
      }
    />
  )
}

interface GameProps {
  dictation: Dictation
  move: Move | null
  /** In a lesson the board keeps its place, and how the answer was counted is for adults. */
  isLesson?: boolean
  children?: ReactNode
}

/** The buttons of the question above, the grid for its answer below. */
function Game({ dictation, move, isLesson = false, children }: GameProps) {
  const { t } = useTranslation()
  const { isSheetOpen, isAuthoring, progress, config } = dictation
  return (
    <div
      className={joinClasses(
        'dictation-game',
        (isSheetOpen || isLesson) && 'has-board',
        isAuthoring && 'is-authoring',
      )}
    >
      <DictationToolbar dictation={dictation} move={move} />
      {isSheetOpen ? (
        <DictationBoard dictation={dictation}>
          {!isLesson && <Explanation dictation={dictation} />}
        </DictationBoard>
      ) : (
        isLesson && <HiddenBoard {...config} />
      )}
      {progress && (
        <p className="g-card">
          <strong>{t('games.dictation.resultLine')}:</strong>{' '}
          {formatPercentsSummary(progress.results)}
        </p>
      )}
      {children}
    </div>
  )
}

/** What the next question is like, and what happens to the child's own piece meanwhile. */
function Settings({ dictation }: { dictation: Dictation }) {
  const { t } = useTranslation()
  return (
    <>
      <DictationConfigBar dictation={dictation} />
      {dictation.isSheetOpen && <p className="g-hint">{t('games.dictation.banner')}</p>}
    </>
  )
}

/**
 * The game inside a lesson step, whose screen has its own mascot and way back. What is for adults is
 * folded away.
 */
function LessonDictation({ isDone }: { isDone: boolean }) {
  const { t } = useTranslation()
  const dictation = useDictation({ isLesson: true })
  const move = useNextMove(dictation)
  return (
    <section className="rv-page dictation" data-testid="dictation-page">
      <Header dictation={dictation} embedded />
      <Game dictation={dictation} move={isDone ? null : move} isLesson>
        <details className="dictation-adults">
          <summary className="g-hint">{t('yol.teacherNote')}</summary>
          <Explanation dictation={dictation} />
          {!dictation.open?.score && <p>{dictationInfo(dictation, t)}</p>}
          <Settings dictation={dictation} />
        </details>
      </Game>
    </section>
  )
}

function OwnScreen({ seed }: { seed?: number }) {
  const dictation = useDictation({ seed })
  const nextMove = useNextMove(dictation)
  const run = useLiveDictationRun(dictation)
  const move = run.isOver ? null : nextMove
  const stage = useRef<HTMLDivElement>(null)
  // At the end of a set its results and the button to go on stand at the top of the screen.
  useEffect(() => {
    if (dictation.ending) stage.current?.scrollIntoView()
  }, [dictation.ending])
  return (
    <main className="rv-page dictation" data-testid="dictation-page">
      <LessonReturnChip />
      <Header dictation={dictation} embedded={false} />
      {run.activityId && <LiveRunNotice run={run} runningKey="live.run.dictationRunning" />}
      <div className="dictation-stage" ref={stage}>
        <DictationMascot dictation={dictation} move={move} says={run.says} />
        <Game dictation={dictation} move={move}>
          <Settings dictation={dictation} />
          <TeacherSetPanel dictation={dictation} />
          <TakeSetPanel openSet={dictation.openSet} disabled={!dictation.isReady} />
        </Game>
      </div>
    </main>
  )
}

interface DictationPageProps {
  /** The same seed gives the same questions. */
  seed?: number
  embedded?: boolean
  /** The lesson step around it is done: the way on is the one honey button then. */
  isDone?: boolean
}

/** A tune to hear and to write with stones; sets of them, and writing new ones. */
export default function DictationPage({
  seed,
  embedded = false,
  isDone = false,
}: DictationPageProps) {
  return embedded ? <LessonDictation isDone={isDone} /> : <OwnScreen seed={seed} />
}
