import { weekState } from '@tuvo/lessons'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { unlockOnFirstGesture } from '../../audio'
import { safeStorage } from '../../platform'
import { useYolProgress } from '../../store/yolProgress'
import { Lesson, type LessonStart } from './Lesson'
import { useWeekPack } from './useWeekPack'
import { WeekNotice } from './WeekNotice'

/** For tests: nothing in the application writes this entry. */
function isEveryWeekOpen(): boolean {
  return safeStorage.read('ravelo.yol.test') === '1'
}

/** Plays one week of the course, once its pack is here and the week is open. */
export function WeekPlayer({ week, ...start }: LessonStart & { week: number }) {
  const { t } = useTranslation()
  const isLocked = useYolProgress(({ progress }) => weekState(progress, week) === 'locked')
  const loaded = useWeekPack(week)
  useEffect(() => unlockOnFirstGesture(), [])

  if (isLocked && !isEveryWeekOpen())
    return <WeekNotice week={week}>{t('yol.lockedPage', { prev: week - 1 })}</WeekNotice>
  if (!loaded) return <WeekNotice week={week}>{t('yol.loading')}</WeekNotice>
  if (!loaded.ok)
    return (
      <WeekNotice week={week} isProblem>
        {t('yol.packError')}
      </WeekNotice>
    )
  return <Lesson pack={loaded.pack} {...start} />
}
