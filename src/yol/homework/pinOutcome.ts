import type { PinRefusal, PinResult } from '../../cloud'
import { minutesToWait } from '../../cloud/pinMessage'

/** What a teacher is told who has typed the PIN; each is a text under "odev.lesson". */
export interface PinOutcome {
  outcome: 'assigned' | 'attended' | 'locked' | 'noPin' | 'noTeacher' | 'wrong' | 'failed'
  /** How long to wait, when locked. */
  minutes: number
}

const refusals: Partial<Record<PinRefusal['reason'], PinOutcome['outcome']>> = {
  locked: 'locked',
  no_pin: 'noPin',
  no_teacher: 'noTeacher',
  invalid: 'wrong',
}

export function lessonPinOutcome(result: PinResult, success: 'assigned' | 'attended'): PinOutcome {
  if (result.ok) return { outcome: success, minutes: 0 }
  const outcome = refusals[result.reason] ?? 'failed'
  const minutes = outcome === 'locked' ? minutesToWait(result.retryAfterSeconds) : 0
  return { outcome, minutes }
}
