import { weekState } from '@tuvo/lessons'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { unlockOnFirstGesture } from '../../audio'
import { safeStorage } from '../../platform'
import { useYolProgress } from '../../store/yolProgress'
import { GuestStep } from './GuestStep'
import { Lesson, type LessonStart } from './Lesson'
import { useKeptSteps } from './useKeptPlace'
import { useWeekPack } from './useWeekPack'
import { WeekNotice } from './WeekNotice'

/** For tests: nothing in the application writes this entry. */
function isEveryWeekOpen(): boolean {
  return safeStorage.read('ravelo.yol.test') === '1'
}

interface WeekPlayerProps extends LessonStart {
  week: number
  /** A class plays one step, and goes back there. */
  backTo?: string
}

/** Plays one week of the course, once its pack is here and the week is open. */
export function WeekPlayer({ week, backTo, ...start }: WeekPlayerProps) {
  const { t } = useTranslation()
  const isLocked = useYolProgress(({ progress }) => weekState(progress, week) === 'locked')
  const loaded = useWeekPack(week)
  // While the pack arrives: a game that was won before appears with its solution.
  useKeptSteps(backTo ? undefined : week)
  useEffect(() => unlockOnFirstGesture(), [])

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
  if (backTo) return <GuestStep pack={loaded.pack} index={start.startStep ?? 0} backTo={backTo} />
  return <Lesson pack={loaded.pack} {...start} />
}
