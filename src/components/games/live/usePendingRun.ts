import type { LiveActivity } from '@tuvo/lessons'
import { useEffect } from 'react'
import { findInboxActivity, useLiveStudent } from '../../../store/liveStudent'

/** Takes the activity that the student has asked for in the live lesson, once. */
export function usePendingRun(isReady: boolean, start: (activity: LiveActivity) => void): void {
  const pendingRun = useLiveStudent((state) => state.pendingRun)
  useEffect(() => {
    if (!isReady || !pendingRun) return
    const { inbox, consumeRun } = useLiveStudent.getState()
    consumeRun()
    const activity = findInboxActivity(inbox, pendingRun)
    if (activity) start(activity)
  }, [isReady, pendingRun, start])
}
