import type { ActivityDraft } from '@tuvo/lessons'
import { useState } from 'react'
import { useLiveTeacher } from '../../../classroom/liveTeacher'
import { useLatestAnswer } from '../../shell/useLatestAnswer'

/** Sends activities, and keeps how the last one went until the next is under way. */
export function useSendToClass() {
  const sendToClass = useLiveTeacher((state) => state.send)
  const [outcome, setOutcome] = useState<'sent' | 'failed'>()
  const latest = useLatestAnswer()
  const forget = () => setOutcome(undefined)
  const send = async (draft: ActivityDraft) => {
    forget()
    await latest(sendToClass(draft), (isSent) => setOutcome(isSent ? 'sent' : 'failed'))
  }
  return { send, outcome, forget }
}
