import type { LiveActivity } from '@tuvo/lessons'
import { useEffect } from 'react'
import { guestReturnFromHash } from '../../../address'
import { findInboxActivity, useLiveStudent } from '../../../classroom/liveStudent'
import { currentHash } from '../../../platform'

/** Takes the activity that the student has asked for in the live lesson, once. */
export function usePendingRun(isReady: boolean, start: (activity: LiveActivity) => void): void {
  const pendingRun = useLiveStudent((state) => state.pendingRun)
  // After a reload the run is lost: lead back to the lesson, where the game can be opened again.
  useEffect(() => {
    const { run, pendingRun: asked } = useLiveStudent.getState()
    const lesson = guestReturnFromHash(currentHash())
    if (lesson && !run && !asked) window.location.replace(lesson)
  }, [])
  useEffect(() => {
    if (!isReady || !pendingRun) return
    const { inbox, consumeRun } = useLiveStudent.getState()
    consumeRun()
    const activity = findInboxActivity(inbox, pendingRun)
    if (activity) start(activity)
  }, [isReady, pendingRun, start])
}
