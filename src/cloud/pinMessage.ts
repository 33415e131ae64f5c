import type { TextKey } from '../i18n'
import type { PinLinkResult } from './records'
import type { ActionMessage } from './useAction'

const MINUTE_SECONDS = 60

/** How long to wait after too many tries, in whole minutes. */
export function minutesToWait(retryAfterSeconds = MINUTE_SECONDS): number {
  return Math.max(1, Math.ceil(retryAfterSeconds / MINUTE_SECONDS))
}

const failures: Partial<Record<string, TextKey>> = {
  in_other_class: 'odev.lesson.linkOther',
  invalid: 'odev.lesson.wrong',
  bad_request: 'odev.lesson.linkBad',
}

/** What a teacher is told who takes the student of a tablet into a class. */
export function pinLinkMessage(result: PinLinkResult): ActionMessage {
  if (result.ok) {
    const key = result.status === 'added' ? 'odev.lesson.linked' : 'odev.lesson.linkAlready'
    return { key, kind: 'ok' }
  }
  if (result.reason === 'locked') {
    const min = minutesToWait(result.retryAfterSeconds)
    return { key: 'odev.lesson.locked', values: { min }, kind: 'error' }
  }
  return { key: failures[result.reason] ?? 'odev.lesson.failed', kind: 'error' }
}
