import {
  activityItemCount,
  EMPTY_INBOX,
  type InboxEntry,
  type LiveActivity,
  type LiveInbox,
  type LiveMessage,
  markInboxSubmitted,
  type Percents,
} from '@tuvo/lessons'
import { create } from 'zustand'
import { isCloudError } from '../cloud'
import type { TextKey } from '../i18n'

export type LiveResult = Extract<LiveMessage, { t: 'result' }>

/** The way to the teacher. */
export interface LiveTransport {
  send(message: LiveResult): Promise<void>
}

/** The student's way through one activity. */
export interface LiveRun {
  /** The activity's id. */
  id: string
  sent: 'idle' | 'sending' | 'sent' | 'failed'
  /** How many rounds of the home game; 0 for a dictation set. */
  rounds: number
  /** Of the home game: 100 for each right answer, 0 for each wrong one. */
  answers: number[]
}

interface LiveStudentState {
  /** Null outside a lesson, like the code. */
  transport: LiveTransport | null
  studentCode: string | null
  inbox: LiveInbox
  /** The activity whose game the student asked for, until the game's screen takes it. */
  pendingRun: string | null
  run: LiveRun | null
  /** The text of the last failure. */
  errorKey: TextKey | null

  requestRun(activityId: string): void
  consumeRun(): void
  beginRun(activityId: string, rounds?: number): void
  reportRound(isCorrect: boolean): void
  /** Answers whether the result was sent. */
  submit(activityId: string, percents: Percents): Promise<boolean>
}

export function findInboxActivity(inbox: LiveInbox, id: string): LiveActivity | null {
  return inbox.find(({ activity }) => activity.id === id)?.activity ?? null
}

function takesResult({ activity, closed }: InboxEntry): boolean {
  return !closed && activityItemCount(activity) > 0
}

/** The student's side of a live lesson. */
export const useLiveStudent = create<LiveStudentState>()((set, get) => {
  const markRun = (id: string, sent: LiveRun['sent']) =>
    set(({ run }) => (run?.id === id ? { run: { ...run, sent } } : {}))

  return {
    transport: null,
    studentCode: null,
    inbox: EMPTY_INBOX,
    pendingRun: null,
    run: null,
    errorKey: null,

    requestRun: (pendingRun) => set({ pendingRun }),
    consumeRun: () => set({ pendingRun: null }),
    beginRun: (id, rounds = 0) => set({ run: { id, sent: 'idle', rounds, answers: [] } }),

    reportRound: (isCorrect) => {
      const { run, submit } = get()
      if (!run || run.answers.length >= run.rounds) return
      const answers = [...run.answers, isCorrect ? 100 : 0]
      set({ run: { ...run, answers } })
      if (answers.length === run.rounds) void submit(run.id, answers)
    },

    submit: async (activityId, percents) => {
      const { transport, studentCode, inbox } = get()
      const entry = inbox.find(({ activity }) => activity.id === activityId)
      if (!transport || !studentCode || !entry || !takesResult(entry)) return false
      markRun(activityId, 'sending')
      try {
        await transport.send({ t: 'result', activityId, studentCode, percents })
      } catch (failure) {
        set({ errorKey: `cloud.error.${isCloudError(failure) ? failure.code : 'server'}` })
        markRun(activityId, 'failed')
        return false
      }
      set({ inbox: markInboxSubmitted(get().inbox, activityId), errorKey: null })
      markRun(activityId, 'sent')
      return true
    },
  }
})
