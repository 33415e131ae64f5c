import * as z from '@tuvo/theory/zod'
import {
  CODE_ADD_FAILURE_REASONS,
  type CodeAddResult,
  PIN_FAILURE_REASONS,
  type PinLinkResult,
  type PinRefusal,
  type PinResult,
} from '../records'
import { readAnswer } from './answers'

// These procedures answer with a refusal instead of failing, so that the teacher can be told why.

const refusable = z.object({
  ok: z.boolean(),
  reason: z.optional(z.string()),
  retry_after_seconds: z.optional(z.number()),
})
const addedStatus = z.enum(['added', 'already_yours'])
const added = z.object({ status: addedStatus })
const addedStudent = z.object({
  status: addedStatus,
  student_id: z.string().check(z.minLength(1)),
  student_code: z._default(z.string(), ''),
})

type Refusable = z.infer<typeof refusable>

const waitOf = ({ retry_after_seconds: retryAfterSeconds }: Refusable) =>
  retryAfterSeconds === undefined ? {} : { retryAfterSeconds }

function pinRefusal(answer: Refusable): PinRefusal {
  const reason = PIN_FAILURE_REASONS.find((known) => known === answer.reason) ?? 'invalid'
  return { ok: false, reason, ...waitOf(answer) }
}

export function readPinResult(value: unknown): PinResult {
  const answer = readAnswer(refusable, value)
  return answer.ok ? { ok: true } : pinRefusal(answer)
}

export function readCodeAddResult(value: unknown): CodeAddResult {
  const answer = readAnswer(refusable, value)
  if (answer.ok) {
    const { status, student_id: studentId, student_code } = readAnswer(addedStudent, value)
    return { ok: true, status, studentId, studentCode: student_code }
  }
  const reason = CODE_ADD_FAILURE_REASONS.find((known) => known === answer.reason) ?? 'not_found'
  return { ok: false, reason, ...waitOf(answer) }
}

export function readPinLinkResult(value: unknown): PinLinkResult {
  const answer = readAnswer(refusable, value)
  if (answer.ok) return { ok: true, status: readAnswer(added, value).status }
  if (answer.reason === 'in_other_class') return { ok: false, reason: 'in_other_class' }
  return pinRefusal(answer)
}

export function readOk(value: unknown): boolean {
  return readAnswer(refusable, value).ok
}
