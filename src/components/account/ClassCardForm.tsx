import { Button } from '@tuvo/ui'
import { type FormEvent, useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { type CloudSession, cloudClient, type useAction } from '../../cloud'
import { CodeField } from '../shell/TextField'
import type { FormFields } from './useFields'
import './children-codes.css'

interface ClassCardFormProps {
  form: FormFields<{ joinCode: string; studentCode: string; card: string }>
  action: ReturnType<typeof useAction>
  adopt(session: CloudSession): Promise<void>
  /** Whether this form is all there is on the screen. */
  isAlone?: boolean
}

/** Signs a child in with the three codes of its card, in the card's order. */
export function ClassCardForm({ form, action, adopt, isAlone = false }: ClassCardFormProps) {
  const { t } = useTranslation()
  const { fields, field } = form
  const first = useRef<HTMLInputElement>(null)
  useEffect(() => {
    if (isAlone) first.current?.focus()
  }, [isAlone])

  function submit(event: FormEvent) {
    event.preventDefault()
    const codes = [fields.joinCode, fields.studentCode, fields.card] as const
    const [joinCode, studentCode, card] = codes.map((code) => code.trim()) as [
      string,
      string,
      string,
    ]
    void action.run(async () => adopt(await cloudClient.signInStudent(joinCode, studentCode, card)))
  }

  return (
    <form className="g-form" onSubmit={submit}>
      <h2>{t('cloud.student.title')}</h2>
      <p className="g-hint">{t('cloud.student.hint')}</p>
      <div className="child-codes">
        <CodeField
          ref={first}
          label={t('cloud.student.joinCode')}
          maxLength={6}
          autoCapitalize="characters"
          {...field('joinCode')}
        />
        <CodeField
          label={t('cloud.student.studentCode')}
          maxLength={20}
          {...field('studentCode')}
        />
        <CodeField
          label={t('cloud.student.card')}
          maxLength={6}
          autoCapitalize="characters"
          {...field('card')}
        />
      </div>
      <div className="g-form-actions">
        <Button type="submit" isPrimary={isAlone} disabled={action.busy}>
          {t('cloud.student.submit')}
        </Button>
      </div>
    </form>
  )
}
