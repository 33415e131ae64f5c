import {
  homeworkStep,
  type LessonPack,
  type PackStep,
  type RewardResult,
  stepsWithoutHomework,
} from '@tuvo/lessons'
import { levelRows } from '@tuvo/theory'
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { homeworkHash, weekHash } from '../../address'
import { primeNarration, unlockAudio } from '../../audio'
import { replaceHash } from '../../platform'
import { useYolProgress } from '../../store/yolProgress'
import { clearLessonPieceDrafts, lessonIdFor } from '../compose/drafts'
import { saveYolTune } from '../tunes/upload'
import { autoAdvanceEnabled } from './pacing'
import { pickRecallMaterial, shouldShowRecall } from './recall'
import { recordFinish } from './recordFinish'
import { useLessonScreens } from './useLessonScreens'
import { useWeekPack } from './useWeekPack'
import { WeekCover } from './WeekCover'
import { WeekNotice } from './WeekNotice'

export interface LessonStart {
  /** The step to begin with, among those that are shown; the cover is left out then. */
  startStep: number | undefined
  /** The address asks for the week's homework. */
  homework: boolean
  /** Begins anew with a fresh player. */
  onRestart(): void
}

/** The homework can be done once its lesson is finished. */
function isHomeworkOpen(pack: LessonPack): boolean {
  const { completed, unlockAll } = useYolProgress.getState().progress
  return homeworkStep(pack) !== undefined && (unlockAll || completed.includes(pack.week))
}

/**
 * The first step that isn't done yet, where a lesson that was left goes on. If all are done, it is
 * the last one, which leads to the end.
 */
function firstOpenStep(week: number, steps: PackStep[], firstIndex: number): number {
  const done = useYolProgress.getState().stepsDone[week] ?? []
  const position = steps.findIndex((_, at) => !done.includes(firstIndex + at))
  return position < 0 ? steps.length - 1 : position
}

/**
 * Leads through a week: its cover, last week's tune, the steps, a tune of the child's own, and the
 * celebration.
 */
export function Lesson({
  pack,
  startStep,
  homework,
  onRestart,
}: LessonStart & { pack: LessonPack }) {
  const { t } = useTranslation()
  // Decided once: else the lesson would turn into its own homework as soon as it is finished.
  const [isHomework] = useState(() => homework && isHomeworkOpen(pack))
  const [screen, setScreen] = useState<'cover' | 'recall' | 'steps' | 'tune'>(
    startStep === undefined ? 'cover' : 'steps',
  )
  const [reward, setReward] = useState<RewardResult>()
  const screens = useLessonScreens(screen === 'cover')

  const lessonSteps = stepsWithoutHomework(pack)
  const steps = isHomework ? pack.steps.slice(lessonSteps.length) : lessonSteps
  const firstIndex = isHomework ? lessonSteps.length : 0
  const [startPosition, setStartPosition] = useState(startStep ?? 0)

  const mayRecall = pack.week > 1 && pack.hatirla !== 'ders'
  const lastWeek = useWeekPack(mayRecall ? pack.week - 1 : undefined)
  const lastPack = lastWeek?.ok ? lastWeek.pack : undefined
  const material = pickRecallMaterial(lastPack)

  const lessonId = lessonIdFor(pack.week, isHomework)
  // In an effect, because the editor of the last step writes down its piece when it goes.
  useEffect(() => {
    if (!reward) return
    clearLessonPieceDrafts(lessonId)
    useYolProgress.getState().forgetSteps(pack.week)
    replaceHash(isHomework ? homeworkHash(pack.week) : weekHash(pack.week))
  }, [reward, lessonId, isHomework, pack.week])

  const start = () => {
    void primeNarration()
    unlockAudio()
    const nextPosition = firstOpenStep(pack.week, steps, firstIndex)
    setStartPosition(nextPosition)
    const isRecalling = shouldShowRecall({
      week: pack.week,
      homework: isHomework,
      enabled: autoAdvanceEnabled(),
      deepLinked: nextPosition > 0,
      hatirla: pack.hatirla,
      material,
    })
    setScreen(isRecalling ? 'recall' : 'steps')
  }

  // The end may be asked for twice: by the last tap, and by the player that moves on by itself.
  const isRecorded = useRef(false)
  const finish = () => {
    if (isRecorded.current) return
    isRecorded.current = true
    void recordFinish(pack, isHomework).then(setReward)
  }

  const hasPads = levelRows(pack.level, pack.scaleId).length > 0
  const finishSteps = () => (isHomework || !hasPads ? finish() : setScreen('tune'))

  if (screen === 'cover' && steps.length > 0)
    return <WeekCover pack={pack} isHomework={isHomework} onStart={start} />
  if (!screens || steps.length === 0)
    return <WeekNotice week={pack.week}>{t('yol.loading')}</WeekNotice>
  const { Celebration, RecallScreen, StepScreen, TuneScreen } = screens
  if (reward)
    return (
      <Celebration
        pack={pack}
        isHomework={isHomework}
        reward={reward}
        onHomework={homework ? onRestart : undefined}
      />
    )
  if (screen === 'recall' && lastPack && material)
    return <RecallScreen pack={lastPack} material={material} onDone={() => setScreen('steps')} />
  if (screen === 'tune')
    return (
      <TuneScreen
        pack={pack}
        autoAdvance={autoAdvanceEnabled()}
        onSave={(tune) => saveYolTune(pack.week, tune)}
        onDone={finish}
      />
    )
  return (
    <StepScreen
      pack={pack}
      steps={steps}
      firstIndex={firstIndex}
      startPosition={Math.min(startPosition, steps.length - 1)}
      isHomework={isHomework}
      onFinish={finishSteps}
    />
  )
}
