import { type LessonPack, weekState } from '@tuvo/lessons'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { unlockOnFirstGesture } from '../../audio'
import { safeStorage } from '../../platform'
import { useYolProgress } from '../../store/yolProgress'
import { Lesson, type LessonStart } from './Lesson'
import { useKeptSteps } from './useKeptPlace'
import { loadLessonScreens, useLessonScreens } from './useLessonScreens'
import { useWeekPack } from './useWeekPack'
import { WeekNotice } from './WeekNotice'

/** For tests: nothing in the application writes this entry. */
function isEveryWeekOpen(): boolean {
  return safeStorage.read('ravelo.yol.test') === '1'
}

function Guest(step: { pack: LessonPack; index: number; backTo: string }) {
  const { t } = useTranslation()
  const screens = useLessonScreens()
  if (screens) return <screens.GuestStep {...step} />
  return (
    <WeekNotice week={step.pack.week} backTo={step.backTo}>
      {t('yol.loading')}
    </WeekNotice>
  )
}

interface WeekPlayerProps extends LessonStart {
  week: number
  /** Set for a step that a class plays: the address that it leads back to. */
  backTo?: string
}

/** Plays one week of the course, once its pack is here and the week is open. */
export function WeekPlayer({ week, backTo, ...start }: WeekPlayerProps) {
  const { t } = useTranslation()
  const isLocked = useYolProgress(({ progress }) => weekState(progress, week) === 'locked')
  const loaded = useWeekPack(week)
  // Read before the first step is shown, so that a game that was won before shows its solution.
  useKeptSteps(backTo ? undefined : week)
  const hasCover = start.startStep === undefined
  useEffect(() => unlockOnFirstGesture(), [])
  useEffect(() => {
    // Loads the screens together with the pack. A failure is reported when they are needed.
    if (!hasCover) loadLessonScreens().catch(() => {})
  }, [hasCover])

  const notice = { week, backTo }
  if (isLocked && !backTo && !isEveryWeekOpen())
    return <WeekNotice {...notice}>{t('yol.lockedPage', { prev: week - 1 })}</WeekNotice>
  if (!loaded) return <WeekNotice {...notice}>{t('yol.loading')}</WeekNotice>
  if (!loaded.ok)
    return (
      <WeekNotice {...notice} isProblem>
        {t('yol.packError')}
      </WeekNotice>
    )
  if (backTo) return <Guest pack={loaded.pack} index={start.startStep ?? 0} backTo={backTo} />
  return <Lesson pack={loaded.pack} {...start} />
}
