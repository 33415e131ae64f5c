import {
  activityItemCount,
  EMPTY_INBOX,
  type InboxEntry,
  type LiveActivity,
  type LiveInbox,
  type LiveMessage,
  lessonNews,
  markInboxOpened,
  markInboxSubmitted,
  type Percents,
  reduceStudentInbox,
} from '@tuvo/lessons'
import { create } from 'zustand'
import { errorKeyOf, useCloudSync } from '../cloud'
import type { LiveTransport } from '../cloud/live/transport'
import type { TextKey } from '../i18n'
import { keepCodes } from './keptCodes'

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
  /** The way to the teacher; null outside a lesson, like the code and the name of the class. */
  transport: LiveTransport | null
  studentCode: string | null
  classLabel: string | null
  /** The lesson is known to be there: its teacher was heard, or the server is in reach. */
  isConnected: boolean
  inbox: LiveInbox
  /** The activity that the student has opened. */
  openId: string | null
  /** The activity whose game the student asked for, until the game's screen takes it. */
  pendingRun: string | null
  run: LiveRun | null
  /** The text of the last failure. */
  errorKey: TextKey | null

  /** Answers whether the student is in the lesson now. */
  join(transport: LiveTransport, studentCode: string, classLabel: string): Promise<boolean>
  leave(): void
  open(activityId: string): void
  requestRun(activityId: string): void
  consumeRun(): void
  beginRun(activityId: string, rounds?: number): void
  reportRound(isCorrect: boolean): void
  /** A step of a week is done that the teacher may have sent; it takes no result. */
  finishStep(week: number, stepIndex: number): void
  /** Answers whether the result was sent. */
  submit(activityId: string, percents: Percents): Promise<boolean>
}

export function findInboxActivity(inbox: LiveInbox, id: string): LiveActivity | null {
  return inbox.find(({ activity }) => activity.id === id)?.activity ?? null
}

function takesResult({ activity, closed }: InboxEntry): boolean {
  return !closed && activityItemCount(activity) > 0
}

function isWeekStep({ kind, payload }: LiveActivity, week: number, stepIndex: number): boolean {
  return kind === 'lesson_pack' && payload.week === week && payload.stepIndex === stepIndex
}

const outside = {
  transport: null,
  studentCode: null,
  classLabel: null,
  isConnected: false,
  inbox: EMPTY_INBOX,
  openId: null,
  pendingRun: null,
  run: null,
}

/** The backend may have ended the sign-in, as it does with that of a lost card. */
const checkSession = () => void useCloudSync.getState().checkSession()

/** The messages that only a teacher sends. */
const fromTeacher: LiveMessage['t'][] = ['ping', 'activity', 'close']

/**
 * The latest result of each activity, until it has arrived. One that could not be sent leaves with the
 * next connection, also where the student has left the lesson and joined it again.
 */
const owed = new Map<string, { percents: Percents; hasFailed: boolean }>()

/** The student's side of a live lesson. */
export const useLiveStudent = create<LiveStudentState>()((set, get) => {
  const markRun = (id: string, sent: LiveRun['sent']) =>
    set(({ run }) => (run?.id === id ? { run: { ...run, sent } } : {}))

  /** Tells the teacher who is there. If it doesn't reach her, the lesson goes on all the same. */
  const announce = (t: 'hello' | 'bye') => {
    const { transport, studentCode } = get()
    if (studentCode) transport?.send({ t, studentCode }).catch(() => {})
  }
  const sayGoodbye = () => announce('bye')

  /**
   * Without a server nobody else keeps the results. A teacher who was away asks for them with a
   * ping.
   */
  const answered = new Map<string, Percents>()
  const answerAgain = () => {
    const { transport, studentCode } = get()
    if (!studentCode) return
    for (const [activityId, percents] of answered)
      transport?.send({ t: 'result', activityId, studentCode, percents }).catch(() => {})
  }
  const sendAgain = () => {
    const failed = [...owed].filter(([, { hasFailed }]) => hasFailed)
    for (const [activityId, { percents }] of failed) {
      owed.delete(activityId)
      void get().submit(activityId, percents)
    }
  }

  return {
    ...outside,
    errorKey: null,

    join: async (transport, studentCode, classLabel) => {
      get().leave()
      set({ ...outside, transport, studentCode, classLabel, errorKey: null })
      const isCurrent = () => get().transport === transport
      try {
        await transport.start(
          (message) => {
            if (!isCurrent()) return
            // Without a server the channel of a class is always open. Only a teacher's message
            // shows that there is a lesson.
            if (transport.kind === 'local' && fromTeacher.includes(message.t))
              set({ isConnected: true })
            if (message.t === 'ping') {
              announce('hello')
              answerAgain()
            } else set({ inbox: reduceStudentInbox(get().inbox, message) })
          },
          (isConnected) => {
            if (!isCurrent()) return
            set({ isConnected })
            if (isConnected) sendAgain()
            else checkSession()
          },
        )
        await transport.send({ t: 'hello', studentCode })
      } catch (failure) {
        transport.stop()
        checkSession()
        if (isCurrent()) set({ ...outside, errorKey: errorKeyOf(failure) })
        return false
      }
      if (!isCurrent()) return false
      window.addEventListener('pagehide', sayGoodbye)
      return true
    },

    leave: () => {
      sayGoodbye()
      get().transport?.stop()
      window.removeEventListener('pagehide', sayGoodbye)
      answered.clear()
      set(outside)
    },

    open: (openId) => set(({ inbox }) => ({ inbox: markInboxOpened(inbox, openId), openId })),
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

    finishStep: (week, stepIndex) =>
      set(({ inbox }) => ({
        inbox: inbox
          .filter(({ activity }) => isWeekStep(activity, week, stepIndex))
          .reduce((marked, { activity }) => markInboxSubmitted(marked, activity.id), inbox),
      })),

    submit: async (activityId, percents) => {
      const { transport, studentCode, inbox } = get()
      const entry = inbox.find(({ activity }) => activity.id === activityId)
      if (!transport || !studentCode || !entry) return false
      if (!takesResult(entry)) {
        markRun(activityId, 'failed')
        return false
      }
      markRun(activityId, 'sending')
      const result = { percents, hasFailed: false }
      owed.set(activityId, result)
      // By the time of the answer there may be a newer result, or another child.
      const isOwed = () => owed.get(activityId) === result
      try {
        await transport.send({ t: 'result', activityId, studentCode, percents })
      } catch (failure) {
        result.hasFailed = true
        checkSession()
        if (!isOwed()) return false
        markRun(activityId, 'failed')
        if (get().transport === transport) set({ errorKey: errorKeyOf(failure) })
        return false
      }
      if (!isOwed()) return true
      owed.delete(activityId)
      if (transport.kind === 'local') answered.set(activityId, percents)
      set({ inbox: markInboxSubmitted(get().inbox, activityId), errorKey: null })
      markRun(activityId, 'sent')
      return true
    },
  }
})

useLiveStudent.subscribe(({ transport, classLabel, studentCode }, before) => {
  if (transport === before.transport) return
  const isLocal = transport?.kind === 'local' && classLabel && studentCode
  keepCodes(isLocal ? { joinCode: classLabel, studentCode } : null)
})

/** What Zunu says to a child who still plays this, once the lesson has moved on. */
export function useLessonNews(playedId: string | null): TextKey | undefined {
  const news = useLiveStudent(({ inbox }) => lessonNews(inbox, playedId))
  return news === null ? undefined : news === 'newer' ? 'live.inbox.new' : 'live.run.closed'
}

// The next child at this tablet neither sends the results of the one before nor sees its failures.
useCloudSync.subscribe(({ session }, before) => {
  if (session?.userId === before.session?.userId) return
  useLiveStudent.getState().leave()
  owed.clear()
  useLiveStudent.setState({ errorKey: null })
})
