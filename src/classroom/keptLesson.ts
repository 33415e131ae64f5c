import {
  EMPTY_TEACHER_LIVE,
  type LiveMessage,
  type LiveTeacherState,
  parseLiveMessage,
  reduceTeacherLive,
} from '@tuvo/lessons'
import * as z from '@tuvo/theory/zod'
import { readJson, safeSession, writeJson } from '../platform'

// Without a server a lesson lives only in its teacher's window, which keeps it for a reload.

const KEY = 'ravelo.live.lesson'

const classSchema = z.object({ id: z.string(), joinCode: z.string(), name: z.string() })
const lessonSchema = z.object({ classRef: classSchema, messages: z.array(z.unknown()) })

type ClassRef = z.infer<typeof classSchema>
type Activities = LiveTeacherState['activities']

/** What has led to these activities. */
const messagesOf = (activities: Activities): LiveMessage[] =>
  [...activities].reverse().flatMap(({ activity, results, closed }) => [
    { t: 'activity', activity },
    ...[...results].map(([studentCode, percents]) => ({
      ...{ t: 'result' as const, activityId: activity.id },
      ...{ studentCode, percents },
    })),
    ...(closed ? [{ t: 'close' as const, activityId: activity.id }] : []),
  ])

export function keepLesson(classRef: ClassRef | null, activities: Activities): void {
  if (classRef) writeJson(KEY, { classRef, messages: messagesOf(activities) }, safeSession)
  else safeSession.remove(KEY)
}

export function keptLesson(): { classRef: ClassRef; activities: Activities } | undefined {
  const { data } = lessonSchema.safeParse(readJson(KEY, safeSession))
  if (!data) return undefined
  const messages = data.messages.flatMap((message) => parseLiveMessage(message) ?? [])
  const { activities } = messages.reduce(reduceTeacherLive, EMPTY_TEACHER_LIVE)
  return { classRef: data.classRef, activities }
}
