import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { useLessonNews, useLiveStudent } from '../../classroom/liveStudent'
import type { LessonFlow, LessonRun } from './useLessonFlow'

/**
 * Tells when a child in a live lesson should go back to it, as the teacher has moved on, and
 * whether it may.
 */
export function useWayBack({ isDone, ctl }: LessonFlow, { backTo }: LessonRun) {
  const { t } = useTranslation()
  const openId = useLiveStudent((state) => state.openId)
  const news = useLessonNews(openId)
  const isCalled = backTo !== undefined && !isDone && news !== undefined
  useEffect(() => {
    if (!isCalled) return
    ctl.say(t(news))
    // Says it again as help.
    ctl.helpWith(t(news))
  }, [isCalled, news, ctl, t])
  return { isCalled, isFree: backTo !== undefined && (isCalled || openId === null) }
}

export type WayBack = ReturnType<typeof useWayBack>
