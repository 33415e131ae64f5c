import type { TextKey } from '../i18n'
import { minutesToWait } from './pinMessage'
import type { CodeAddResult } from './records'
import type { ActionMessage } from './useAction'

const failures: Partial<Record<string, TextKey>> = {
  bad_code: 'odev.tuvo.bad',
  in_other_class: 'odev.tuvo.otherClass',
}

/** What a teacher is told who adds a student by the code of the child's Tuvo account. */
export function codeAddMessage(result: CodeAddResult): ActionMessage {
  if (result.ok) {
    const key = result.status === 'added' ? 'odev.tuvo.added' : 'odev.tuvo.already'
    return { key, kind: 'ok' }
  }
  if (result.reason === 'locked') {
    const min = minutesToWait(result.retryAfterSeconds)
    return { key: 'odev.tuvo.locked', values: { min }, kind: 'error' }
  }
  return { key: failures[result.reason] ?? 'odev.tuvo.notFound', kind: 'error' }
}
