import type { ActivityDraft } from '@tuvo/lessons'
import { useState } from 'react'
import { useLiveTeacher } from '../../../store/liveTeacher'

/** Sends activities, and keeps how the last one went until the next is under way. */
export function useSendToClass() {
  const sendToClass = useLiveTeacher((state) => state.send)
  const [outcome, setOutcome] = useState<'sent' | 'failed'>()
  const forget = () => setOutcome(undefined)
  const send = async (draft: ActivityDraft) => {
    forget()
    setOutcome((await sendToClass(draft)) ? 'sent' : 'failed')
  }
  return { send, outcome, forget }
}
