import { readCopiedJoinCode } from '@tuvo/lessons/classCode'
import { Button } from '@tuvo/ui'
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  type ActionMessage,
  cloudClient,
  isCloudError,
  JOIN_CODE_INPUT_PATTERN,
  TEACHER_PIN_PATTERN,
  useCloudSync,
} from '../../cloud'
import { pinLinkMessage } from '../../cloud/pinMessage'
import { IkonOgretmen } from '../../components/ikon'
import { CodeField } from '../../components/shell/TextField'
import { lessonPinOutcome, type PinOutcome } from './pinOutcome'
import './teacher-control.css'

/** How long a teacher waits when the backend only says that it is locked. */
const LOCKED_MINUTES = 10

const nothingTyped = {
  pin: '',
  joinCode: '',
  outcome: undefined as PinOutcome | undefined,
  linkMessage: undefined as ActionMessage | undefined,
}

/**
 * For the teacher who stands beside the child: gives the week's homework, notes that the child is
 * there, or takes a child without a class into her own.
 */
export function TeacherLessonControl({ week }: { week: number }) {
  const { t } = useTranslation()
  const isStudent = useCloudSync(({ session }) => session?.role === 'student')
  const [isOpen, setIsOpen] = useState(false)
  const [busy, setBusy] = useState(false)
  const [state, setState] = useState(nothingTyped)
  const change = (changes: Partial<typeof nothingTyped>) =>
    setState((before) => ({ ...before, ...changes }))
  const { pin, joinCode, outcome, linkMessage } = state

  const opener = useRef<HTMLButtonElement>(null)
  const pinField = useRef<HTMLInputElement>(null)
  useEffect(() => {
    if (!isOpen) return undefined
    pinField.current?.focus()
    return () => opener.current?.focus()
  }, [isOpen])

  if (!cloudClient.enabled || !isStudent) return null
  if (!isOpen)
    return (
      <Button
        ref={opener}
        isQuiet
        size="small"
        className="teacher-control-open"
        onClick={() => setIsOpen(true)}
      >
        <IkonOgretmen />
        <span>{t('odev.lesson.open')}</span>
      </Button>
    )

  const canSend = !busy && TEACHER_PIN_PATTERN.test(pin)
  const canLink = canSend && JOIN_CODE_INPUT_PATTERN.test(joinCode)

  async function send(success: 'assigned' | 'attended') {
    setBusy(true)
    try {
      const result = await (success === 'assigned'
        ? cloudClient.assignHomeworkPin(pin, week, '')
        : cloudClient.markAttendancePin(pin))
      change({ outcome: lessonPinOutcome(result, success), ...(result.ok && { pin: '' }) })
    } catch (error) {
      const isLocked = isCloudError(error, 'locked')
      change({ outcome: { outcome: isLocked ? 'locked' : 'failed', minutes: LOCKED_MINUTES } })
    }
    setBusy(false)
  }

  async function link() {
    setBusy(true)
    try {
      const result = await cloudClient.linkStudentPin(joinCode, pin)
      const message = pinLinkMessage(result)
      if (result.ok) {
        setState({ ...nothingTyped, linkMessage: message })
        await useCloudSync.getState().adoptSession(cloudClient.getSession())
      } else change({ linkMessage: message })
    } catch {
      change({ linkMessage: { key: 'odev.lesson.failed', kind: 'error' } })
    }
    setBusy(false)
  }

  function close() {
    setIsOpen(false)
    setState(nothingTyped)
  }

  return (
    <div className="g-card teacher-control" role="dialog" aria-labelledby="teacher-control">
      <h2 id="teacher-control">{t('odev.lesson.title')}</h2>
      <CodeField
        ref={pinField}
        label={t('odev.lesson.pinLabel')}
        type="password"
        inputMode="numeric"
        maxLength={6}
        value={pin}
        onChange={(text) => change({ pin: text.replace(/\D/g, ''), outcome: undefined })}
      />
      <Button size="small" disabled={!canSend} onClick={() => send('assigned')}>
        {t('odev.lesson.assign')} ({t('odev.lesson.weekN', { n: week })})
      </Button>
      <Button size="small" disabled={!canSend} onClick={() => send('attended')}>
        {t('odev.lesson.attend')}
      </Button>
      {outcome && (
        <p role="status" data-outcome={outcome.outcome}>
          {t(`odev.lesson.${outcome.outcome}`, { min: outcome.minutes })}
        </p>
      )}
      {(outcome?.outcome === 'noTeacher' || linkMessage) && (
        <section>
          <p>{t('odev.lesson.linkHelp')}</p>
          <CodeField
            label={t('odev.lesson.classCode')}
            maxLength={6}
            value={joinCode}
            onChange={(text) =>
              change({
                joinCode: readCopiedJoinCode(text).replace(/[^A-Z0-9]/g, ''),
                linkMessage: undefined,
              })
            }
          />
          <Button size="small" disabled={!canLink} onClick={link}>
            {t('odev.lesson.link')}
          </Button>
          {linkMessage && (
            <p role="status" data-kind={linkMessage.kind}>
              {t(linkMessage.key, linkMessage.values)}
            </p>
          )}
        </section>
      )}
      <Button isQuiet size="small" onClick={close}>
        {t('odev.lesson.close')}
      </Button>
    </div>
  )
}
