import {
  type ActivityDraft,
  EMPTY_TEACHER_LIVE,
  type LiveMessage,
  type LiveTeacherState,
  markActivityClosed,
  reduceTeacherLive,
  trackActivity,
} from '@tuvo/lessons'
import { create } from 'zustand'
import { errorKeyOf, useCloudSync } from '../cloud'
import { LocalTransport } from '../cloud/live/local'
import type { LiveTransport } from '../cloud/live/transport'
import type { TextKey } from '../i18n'
import type { TaughtClass } from './classes'
import { keepLesson, keptLesson } from './keptLesson'

/** The class that has its lesson. */
export type LiveClassRef = Pick<TaughtClass, 'id' | 'joinCode' | 'name'>

interface LiveTeacherStore extends LiveTeacherState {
  /** The way to the students; null outside a lesson, like the class. */
  transport: LiveTransport | null
  classRef: LiveClassRef | null
  /** The text of the last failure. */
  errorKey: TextKey | null

  start(
    classRef: LiveClassRef,
    transport: LiveTransport,
    activities?: LiveTeacherState['activities'],
  ): Promise<void>
  /** Goes on with the lesson that this window held before a reload. */
  resume(): Promise<void>
  stop(): void
  /** Answers whether the class has got the activity. */
  send(draft: ActivityDraft): Promise<boolean>
  close(activityId: string): Promise<void>
  /** Asks the students to announce themselves anew. */
  refreshOnline(): Promise<void>
}

const outside = { ...EMPTY_TEACHER_LIVE, transport: null, classRef: null }

/** The teacher's side of a live lesson. It goes on while she looks at something else. */
export const useLiveTeacher = create<LiveTeacherStore>()((set, get) => {
  const receive = (transport: LiveTransport, message: LiveMessage) => {
    const isNew = message.t === 'hello' && !get().online.has(message.studentCode)
    set((state) => reduceTeacherLive(state, message))
    if (message.t !== 'hello' || !transport.resend) return
    // Without a server this window tells a new student that there is a lesson, and what is open.
    const open = get().activities.filter(({ closed }) => !closed)
    for (const { activity } of open) transport.resend(activity)
    if (open.length === 0 && isNew) void transport.send({ t: 'ping' })
  }

  /** Applies the answer or shows the failure, unless another lesson has begun meanwhile. */
  const request = async <Answer>(
    ask: (transport: LiveTransport) => Promise<Answer>,
    apply: (state: LiveTeacherStore, answer: Answer) => Partial<LiveTeacherStore>,
  ): Promise<boolean> => {
    const { transport } = get()
    if (!transport) return false
    const isCurrent = () => get().transport === transport
    try {
      const answer = await ask(transport)
      if (isCurrent()) set((state) => apply(state, answer))
      return true
    } catch (failure) {
      if (isCurrent()) set({ errorKey: errorKeyOf(failure) })
      return false
    }
  }

  return {
    ...outside,
    errorKey: null,

    start: async (classRef, transport, activities = []) => {
      get().stop()
      set({ transport, classRef, activities, errorKey: null })
      const isCurrent = () => get().transport === transport
      try {
        await transport.start(
          (message) => {
            if (isCurrent()) receive(transport, message)
          },
          (isConnected) => {
            if (!isCurrent()) return
            set({ errorKey: isConnected ? null : 'cloud.error.offline' })
            // A server that went back to an older copy may not know this sign-in any more.
            if (!isConnected) void useCloudSync.getState().checkSession()
          },
        )
        await transport.send({ t: 'ping' })
      } catch (failure) {
        transport.stop()
        if (isCurrent()) set({ ...outside, errorKey: errorKeyOf(failure) })
      }
    },

    resume: async () => {
      const lesson = get().transport ? undefined : keptLesson()
      if (!lesson) return
      const { classRef, activities } = lesson
      await get().start(classRef, new LocalTransport(classRef.joinCode), activities)
    },

    stop: () => {
      get().transport?.stop()
      set(outside)
    },

    // Adds the activity here, too: without a server it never comes back. From the backend it comes
    // a second time, which changes nothing.
    send: (draft) =>
      request(
        (transport) => transport.publishActivity(draft),
        (state, activity) => ({ ...trackActivity(state, activity), errorKey: null }),
      ),

    close: async (activityId) => {
      await request(
        (transport) => transport.send({ t: 'close', activityId }),
        (state) => ({ ...markActivityClosed(state, activityId), errorKey: null }),
      )
    },

    refreshOnline: async () => {
      // Only without a server: the backend tells by itself who is there, and nobody answers a ping.
      if (get().transport?.kind === 'local') set({ online: new Set() })
      await request(
        (transport) => transport.send({ t: 'ping' }),
        () => ({}),
      )
    },
  }
})

/** Whether a lesson is on. */
export const useIsLive = () => useLiveTeacher((state) => state.transport !== null)

useLiveTeacher.subscribe(({ transport, classRef, activities }) =>
  keepLesson(transport?.kind === 'local' ? classRef : null, activities),
)

// The next teacher at this computer has other classes.
useCloudSync.subscribe(({ session }, before) => {
  if (session?.userId !== before.session?.userId) useLiveTeacher.getState().stop()
})
