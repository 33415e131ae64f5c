import { Button } from '@tuvo/ui'
import { type FormEvent, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { cloudClient, TEACHER_PIN_PATTERN, useAction } from '../../../cloud'
import { MessageLine } from '../../shell/MessageLine'
import { TextField } from '../../shell/TextField'

const MAX_DIGITS = 6

/** Sets the PIN with which the teacher acts on a child's tablet. A stored one is never shown. */
export function TeacherPinForm() {
  const { t } = useTranslation()
  const { message, busy, run } = useAction()
  const [pin, setPin] = useState('')
  const [hasPin, setHasPin] = useState<boolean>()
  const isValid = TEACHER_PIN_PATTERN.test(pin)

  useEffect(() => {
    void run(async () => setHasPin(await cloudClient.hasTeacherPin()))
  }, [run])

  function submit(event: FormEvent) {
    event.preventDefault()
    void run(
      async () => {
        await cloudClient.setTeacherPin(pin)
        setPin('')
        setHasPin(true)
      },
      { key: 'odev.pin.saved', kind: 'ok' },
    )
  }

  return (
    <form className="homework-form" onSubmit={submit}>
      <h2>{t('odev.pin.title')}</h2>
      <p className="g-hint">{t('odev.pin.help')}</p>
      {hasPin !== undefined && <p role="status">{t(`odev.pin.${hasPin ? 'isSet' : 'notSet'}`)}</p>}
      <TextField
        label={t('odev.pin.label')}
        className="is-code"
        type="password"
        inputMode="numeric"
        autoComplete="off"
        value={pin}
        onChange={(typed) => setPin(typed.replace(/\D/g, '').slice(0, MAX_DIGITS))}
      />
      {pin && !isValid && <p className="g-hint">{t('odev.pin.bad')}</p>}
      <Button type="submit" isPrimary disabled={busy || !isValid}>
        {t('odev.pin.save')}
      </Button>
      <MessageLine message={message} />
    </form>
  )
}
