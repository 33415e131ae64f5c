import type { ActivityDraft } from '@tuvo/lessons'
import { useState } from 'react'
import { useLiveTeacher } from '../../../classroom/liveTeacher'
import { useOwnTap } from '../../../platform'
import { useLatestAnswer } from '../../shell/useLatestAnswer'

/** Most are there sooner, and need no word of it. */
const SLOW_MS = 1000

/**
 * Sends activities, one for a double tap, and keeps how the last one went until the next is under way.
 */
export function useSendToClass() {
  const sendToClass = useLiveTeacher((state) => state.send)
  const [outcome, setOutcome] = useState<'sending' | 'sent' | 'failed'>()
  const count = useLiveTeacher((state) => state.activities.length)
  const [countBefore, setCountBefore] = useState(0)
  const latest = useLatestAnswer()
  const isOwnTap = useOwnTap()
  const forget = () => setOutcome(undefined)
  const send = async (draft: ActivityDraft) => {
    if (!isOwnTap(JSON.stringify(draft))) return
    forget()
    const isSlow = setTimeout(() => setOutcome('sending'), SLOW_MS)
    setCountBefore(count)
    await latest(sendToClass(draft), (isSent) => setOutcome(isSent ? 'sent' : 'failed'))
    clearTimeout(isSlow)
  }
  // Only its answer was lost: that shows once the server is in reach again.
  const hasArrived = outcome === 'failed' && count > countBefore
  return { send, outcome: hasArrived ? 'sent' : outcome, forget } as const
}
