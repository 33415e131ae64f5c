import { STUDENT_CODE_PATTERN } from '@tuvo/kiremo'
import { MAIN_LEVELS } from '@tuvo/theory'
import { localizedTextSchema, pieceFileSchema, questionSetSchema } from '../pack/schema'
import * as s from '../schema'
import type { LiveActivity, SentStep } from './activity'

export const MAX_HOME_GAME_ROUNDS = 10
export const HOME_GAME_SCALE_IDS = ['major', 'minor'] as const
export const MAX_RESULT_PERCENTS = 12
export const STUDENT_CODE_MAX = 20

const id = s.string().min(1).max(64)

/** Whether a code can stand for a student in a lesson. Capital and small letters differ. */
export function isStudentCode(code: string): boolean {
  return code.length <= STUDENT_CODE_MAX && STUDENT_CODE_PATTERN.test(code)
}

const studentCode = s.string().refine(isStudentCode, 'öğrenci kodu değil')

const sent = { id, sentAt: s.int().min(0) }

const setActivity = s.object({
  ...sent,
  kind: s.literal('dictation_set'),
  payload: s.object({ set: questionSetSchema }),
})

const pieceActivity = s.object({
  ...sent,
  kind: s.literal('piece'),
  payload: s.object({ title: s.string().max(60), file: pieceFileSchema }),
})

const homeGameRounds = s.int().min(1).max(MAX_HOME_GAME_ROUNDS)

const homeGameActivity = s.object({
  ...sent,
  kind: s.literal('home_game'),
  payload: s.object({
    rounds: homeGameRounds,
    level: s.enum(MAIN_LEVELS),
    scaleId: s.enum(HOME_GAME_SCALE_IDS),
  }),
})

/** The fields of each kind of step that a student's screen uses. */
const readableStep = s.discriminatedUnion('kind', [
  s.object({ kind: s.literal('task'), text: localizedTextSchema }),
  s.object({ kind: s.literal('example'), file: pieceFileSchema }),
  s.object({ kind: s.literal('home_game'), rounds: homeGameRounds }),
  s.object({ kind: s.literal('dictation_set'), set: questionSetSchema }),
])

/** A tablet with an older app may not know a step. It then plays the one from its own pack. */
const sentStep = new s.Schema((step): SentStep => {
  const read = readableStep.safeParse(step)
  return read.success ? read.data : { kind: 'task' }
})

const packActivity = s.object({
  ...sent,
  kind: s.literal('lesson_pack'),
  payload: s.object({
    course: id,
    week: s.int().min(1).max(32),
    title: localizedTextSchema,
    level: id,
    scaleId: s.string().min(1),
    stepIndex: s.int().min(0).max(31),
    stepCount: s.int().min(1).max(32),
    step: sentStep,
  }),
})

export const liveActivitySchema: s.Schema<LiveActivity> = s.discriminatedUnion('kind', [
  setActivity,
  pieceActivity,
  homeGameActivity,
  packActivity,
])

/** The answers of one result, in the order of the questions; null for one that was not checked. */
export const percentsSchema = s
  .array(s.nullable(s.int().min(0).max(100)))
  .min(1)
  .max(MAX_RESULT_PERCENTS)

export type Percents = s.infer<typeof percentsSchema>

export const liveMessageSchema = s.discriminatedUnion('t', [
  s.object({ t: s.literal('hello'), studentCode }),
  s.object({ t: s.literal('bye'), studentCode }),
  s.object({ t: s.literal('ping') }),
  s.object({ t: s.literal('activity'), activity: liveActivitySchema }),
  s.object({ t: s.literal('close'), activityId: id }),
  s.object({ t: s.literal('result'), activityId: id, studentCode, percents: percentsSchema }),
])

/** What teacher and students tell each other in a lesson. */
export type LiveMessage = s.infer<typeof liveMessageSchema>

export function parseLiveMessage(value: unknown): LiveMessage | null {
  const read = liveMessageSchema.safeParse(value)
  return read.success ? read.data : null
}
