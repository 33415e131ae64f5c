import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { useLessonNews, useLiveStudent } from '../../classroom/liveStudent'
import type { LessonFlow, LessonRun } from './useLessonFlow'

/** Whoever plays for the class may always go back, unless the lesson still waits for this step. */
export function useWayBack({ isDone, ctl }: LessonFlow, { backTo }: LessonRun) {
  const { t } = useTranslation()
  const openId = useLiveStudent((state) => state.openId)
  const news = useLessonNews(openId)
  const isCalled = backTo !== undefined && !isDone && news !== undefined
  useEffect(() => {
    if (!isCalled) return
    ctl.say(t(news))
    // Whoever does nothing hears it again.
    ctl.helpWith(t(news))
  }, [isCalled, news, ctl, t])
  return { isCalled, isFree: backTo !== undefined && (isCalled || openId === null) }
}

export type WayBack = ReturnType<typeof useWayBack>
