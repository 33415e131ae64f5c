import { MAX_FILE_TEXT, newId } from '@tuvo/kiremo'
import * as z from '@tuvo/theory/zod'

const LIFETIME_MS = 300_000

export const handoffTarget = z.enum(['korvo', 'ravelo'])
export type HandoffTarget = z.infer<typeof handoffTarget>

export const handoffRecordSchema = z.object({
  id: z.string().check(z.minLength(1), z.maxLength(128)),
  /** Milliseconds since 1970. */
  createdAt: z.int().check(z.gte(0)),
  /** The application that may take it. */
  target: handoffTarget,
  /** A piece file for Korvo, Korvo's clips for Ravelo. */
  file: z.string().check(z.minLength(1), z.maxLength(MAX_FILE_TEXT)),
})

/** Music on its way from one application to the other. */
export type HandoffRecord = z.infer<typeof handoffRecordSchema>

export function newHandoffId(): string {
  return newId('h')
}

export function handoffExpired({ createdAt }: HandoffRecord, now: number): boolean {
  return now - createdAt > LIFETIME_MS
}

/** The record, when it is whole, fresh and meant for the target. */
export function acceptHandoff(value: unknown, target: HandoffTarget): HandoffRecord | null {
  const { data } = handoffRecordSchema.safeParse(value)
  return data && data.target === target && !handoffExpired(data, Date.now()) ? data : null
}
