import { Button } from '@tuvo/ui'
import type { FormEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { type CloudSession, cloudClient, type useAction } from '../../cloud'
import { CodeField } from '../shell/TextField'
import type { FormFields } from './useFields'

interface ClassCardFormProps {
  form: FormFields<{ joinCode: string; studentCode: string; card: string }>
  action: ReturnType<typeof useAction>
  adopt(session: CloudSession): Promise<void>
}

/** Signs a child in with the three codes of its card, in the card's order. */
export function ClassCardForm({ form, action, adopt }: ClassCardFormProps) {
  const { t } = useTranslation()
  const { fields, field } = form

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
      <div className="card-codes">
        <CodeField label={t('cloud.student.joinCode')} maxLength={6} {...field('joinCode')} />
        <CodeField
          label={t('cloud.student.studentCode')}
          maxLength={20}
          {...field('studentCode')}
        />
        <CodeField label={t('cloud.student.card')} maxLength={6} {...field('card')} />
      </div>
      <div className="g-form-actions">
        <Button type="submit" disabled={action.busy}>
          {t('cloud.student.submit')}
        </Button>
      </div>
    </form>
  )
}
