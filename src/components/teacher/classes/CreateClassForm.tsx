import { MAIN_LEVELS, type MainLevel } from '@tuvo/theory'
import { Button } from '@tuvo/ui'
import { type FormEvent, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { levelName } from '../../../i18n'
import { TextField } from '../../shell/TextField'
import { SelectField } from '../SelectField'

interface CreateClassFormProps {
  busy: boolean
  /** Nothing else can be done yet. */
  isFirst: boolean
  /** Answers whether there is a new class now. */
  create(name: string, level: string, region: string): Promise<boolean>
}

export function CreateClassForm({ busy, isFirst, create }: CreateClassFormProps) {
  const { t } = useTranslation()
  const nameField = useRef<HTMLInputElement>(null)
  const [name, setName] = useState('')
  const [level, setLevel] = useState<MainLevel>('kutu')
  const [region, setRegion] = useState<'tr' | 'intl'>('tr')

  async function submit(event: FormEvent) {
    event.preventDefault()
    if (!name.trim()) nameField.current?.focus()
    else if (!busy && (await create(name, level, region))) setName('')
  }

  return (
    <form className="desk-new" onSubmit={submit}>
      <TextField
        ref={nameField}
        label={t('cloud.teacher.className')}
        maxLength={60}
        autoComplete="off"
        value={name}
        onChange={setName}
      />
      <SelectField
        label={t('teacher.classes.level')}
        choices={MAIN_LEVELS.map((value) => ({ value, label: levelName(value, t) }))}
        value={level}
        onChoose={setLevel}
      />
      <SelectField
        label={t('teacher.classes.region')}
        choices={[
          { value: 'tr', label: t('teacher.classes.regionTr') },
          { value: 'intl', label: t('teacher.classes.regionIntl') },
        ]}
        value={region}
        onChoose={setRegion}
      />
      <Button type="submit" isPrimary={isFirst} disabled={busy}>
        {t('cloud.teacher.createClass')}
      </Button>
    </form>
  )
}
