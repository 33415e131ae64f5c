/*
 * Sends a typed code to the backend for one class and shows the answer below the field. On success
 * the field is emptied and the caller is told through `onChanged`, which is awaited inside the
 * same action.
 */
import { Button } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { cloudClient, useAction } from '../../cloud'
import { codeAddMessage } from '../../cloud/codeAddMessage'
import { MessageLine } from './MessageLine'
import { CodeField } from './TextField'

interface TuvoAddFormProps {
  classId: string
  /** The class has one more student. */
  onChanged(): Promise<void>
}

/** Adds a child who has signed in with the eight digits of a Tuvo account to a class. */
export function TuvoAddForm({ classId, onChanged }: TuvoAddFormProps) {
  const { t } = useTranslation()
  const { message, busy, run, setMessage } = useAction()
  // Holds digits and hyphens only: `CodeField` takes out spaces first, then the filter below drops
  // the rest, so "12 34-5x" becomes "1234-5".
  const [typed, setTyped] = useState('')

  const add = () =>
    run(async () => {
      const result = await cloudClient.addStudentByTuvoCode(classId, typed)
      setMessage(codeAddMessage(result))
      // A refusal is a normal result, not an exception. Its message is already set, and the code
      // stays in the field to be corrected.
      if (!result.ok) return
      setTyped('')
      await onChanged()
    })

  return (
    <section className="tuvo-add">
      <h3>{t('odev.tuvo.title')}</h3>
      <p className="g-hint">{t('odev.tuvo.help')}</p>
      <div className="field-and-button">
        <CodeField
          label={t('odev.tuvo.codeLabel')}
          inputMode="numeric"
          maxLength={12}
          value={typed}
          onChange={(text) => setTyped(text.replace(/[^\d\s-]/g, ''))}
        />
        <Button disabled={busy} onClick={add}>
          {t('odev.tuvo.add')}
        </Button>
      </div>
      <MessageLine message={message} />
    </section>
  )
}
