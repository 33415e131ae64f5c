import { STUDENT_CODE_PATTERN } from '@tuvo/kiremo'
import { LEVEL_IDS, MAIN_LEVELS } from '@tuvo/theory'
import {
  localizedTextSchema,
  packStepSchema,
  pieceFileSchema,
  questionSetSchema,
} from '../pack/schema'
import * as z from '../schema'
import type { LiveActivity } from './activity'

export const MAX_HOME_GAME_ROUNDS = 10
export const HOME_GAME_SCALE_IDS = ['major', 'minor'] as const
export const MAX_RESULT_PERCENTS = 12
export const STUDENT_CODE_MAX = 20

const id = z.string().min(1).max(64)

/** Whether a code can stand for a student in a lesson. Capital and small letters differ. */
export function isStudentCode(code: string): boolean {
  return code.length <= STUDENT_CODE_MAX && STUDENT_CODE_PATTERN.test(code)
}

const studentCode = z.string().refine(isStudentCode, 'öğrenci kodu değil')

const sent = { id, sentAt: z.int().min(0) }

const setActivity = z.object({
  ...sent,
  kind: z.literal('dictation_set'),
  payload: z.object({ set: questionSetSchema }),
})

const pieceActivity = z.object({
  ...sent,
  kind: z.literal('piece'),
  payload: z.object({ title: z.string().max(60), file: pieceFileSchema }),
})

const homeGameActivity = z.object({
  ...sent,
  kind: z.literal('home_game'),
  payload: z.object({
    rounds: z.int().min(1).max(MAX_HOME_GAME_ROUNDS),
    level: z.enum(MAIN_LEVELS),
    scaleId: z.enum(HOME_GAME_SCALE_IDS),
  }),
})

const packActivity = z.object({
  ...sent,
  kind: z.literal('lesson_pack'),
  payload: z.object({
    course: id,
    week: z.int().min(1).max(32),
    title: localizedTextSchema,
    level: z.enum(LEVEL_IDS),
    scaleId: z.string().min(1),
    stepIndex: z.int().min(0).max(31),
    stepCount: z.int().min(1).max(32),
    step: packStepSchema,
  }),
})

export const liveActivitySchema: z.Schema<LiveActivity> = z.discriminatedUnion('kind', [
  setActivity,
  pieceActivity,
  homeGameActivity,
  packActivity,
])

/** The answers of one result, in the order of the questions; null for one that was not checked. */
export const percentsSchema = z
  .array(z.nullable(z.int().min(0).max(100)))
  .min(1)
  .max(MAX_RESULT_PERCENTS)

export type Percents = z.infer<typeof percentsSchema>

export const liveMessageSchema = z.discriminatedUnion('t', [
  z.object({ t: z.literal('hello'), studentCode }),
  z.object({ t: z.literal('bye'), studentCode }),
  z.object({ t: z.literal('ping') }),
  z.object({ t: z.literal('activity'), activity: liveActivitySchema }),
  z.object({ t: z.literal('close'), activityId: id }),
  z.object({ t: z.literal('result'), activityId: id, studentCode, percents: percentsSchema }),
])

/** What teacher and students tell each other in a lesson. */
export type LiveMessage = z.infer<typeof liveMessageSchema>

export function parseLiveMessage(value: unknown): LiveMessage | null {
  const read = liveMessageSchema.safeParse(value)
  return read.success ? read.data : null
}
