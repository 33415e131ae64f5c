import {
  isStudentCode,
  JOIN_CODE_PATTERN,
  readCopiedJoinCode,
  STUDENT_CODE_MAX,
} from '@tuvo/lessons'
import { Button } from '@tuvo/ui'
import { type FormEvent, useLayoutEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { keptCodes } from '../../classroom/keptCodes'
import { useLiveStudent } from '../../classroom/liveStudent'
import { hasBroadcastChannel, LocalTransport } from '../../cloud/live/local'
import type { TextKey } from '../../i18n'
import { CodeField } from '../shell/TextField'

/** What keeps a child from joining with these codes. */
function problemOf(joinCode: string, studentCode: string): TextKey | null {
  if (!JOIN_CODE_PATTERN.test(joinCode)) return 'live.join.badClass'
  if (!isStudentCode(studentCode)) return 'live.join.badStudent'
  return hasBroadcastChannel() ? null : 'live.join.noChannel'
}

/** Joins the lesson that a teacher holds in another window of this device. */
export function ClassCodeForm() {
  const { t } = useTranslation()
  const { join, errorKey } = useLiveStudent()
  const [classCode, setClassCode] = useState('')
  const [studentCode, setStudentCode] = useState('')
  const [problem, setProblem] = useState<TextKey | null>(null)
  const shownError = problem ?? errorKey

  // A layout effect: after a reload the child is back in its lesson before the form is drawn.
  useLayoutEffect(() => {
    const codes = keptCodes()
    if (codes) void join(new LocalTransport(codes.joinCode), codes.studentCode, codes.joinCode)
  }, [join])

  function submit(event: FormEvent) {
    event.preventDefault()
    const joinCode = readCopiedJoinCode(classCode)
    const code = studentCode.trim()
    const found = problemOf(joinCode, code)
    setProblem(found)
    if (!found) void join(new LocalTransport(joinCode), code, joinCode)
  }

  return (
    <form className="g-card lesson-join" onSubmit={submit}>
      <p className="g-hint">{t('live.join.hint')}</p>
      <div className="lesson-codes">
        <CodeField
          label={t('live.join.classCode')}
          maxLength={6}
          autoCapitalize="characters"
          value={classCode}
          onChange={setClassCode}
        />
        <CodeField
          label={t('live.join.studentCode')}
          maxLength={STUDENT_CODE_MAX}
          value={studentCode}
          onChange={setStudentCode}
        />
      </div>
      <Button type="submit" size="large" isPrimary>
        {t('live.join.connect')}
      </Button>
      <p className="g-hint">{t('live.join.noName')}</p>
      <p role="alert">{shownError && t(shownError)}</p>
    </form>
  )
}
