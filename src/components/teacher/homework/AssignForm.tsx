import { COURSE_WEEKS } from '@tuvo/lessons'
import { Button } from '@tuvo/ui'
import { type FormEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { TaughtStudent } from '../../../classroom/classes'
import { cloudClient, HOMEWORK_NOTE_MAX, useAction } from '../../../cloud'
import { useUiLanguage } from '../../../i18n'
import { MessageLine } from '../../shell/MessageLine'
import { TextField } from '../../shell/TextField'
import { useWeekTitles } from '../../shell/useWeekTitles'
import { SelectField } from '../SelectField'

interface AssignFormProps {
  classId: string
  /** Undefined until they are known. */
  students: readonly TaughtStudent[] | undefined
}

const recipients = ['all', 'pick'] as const

/** Gives a week of the course to the whole class or to some of it. */
export function AssignForm({ classId, students }: AssignFormProps) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const titles = useWeekTitles()
  const { message, busy, run, setMessage } = useAction()
  const [week, setWeek] = useState(1)
  const [who, setWho] = useState<(typeof recipients)[number]>('all')
  const [picked, setPicked] = useState<readonly string[]>([])
  const [note, setNote] = useState('')
  const [due, setDue] = useState('')
  const [shownClass, setShownClass] = useState(classId)
  // Whoever turns to another class means the same homework, but has picked none of its children.
  if (shownClass !== classId) {
    setShownClass(classId)
    setPicked([])
    setMessage(undefined)
  }

  const weekLabel = (n: number) => {
    const title = titles.get(n)?.title[language]
    return [t('odev.assign.weekN', { n }), title].filter(Boolean).join(' · ')
  }
  const toggle = (id: string) =>
    setPicked(picked.includes(id) ? picked.filter((other) => other !== id) : [...picked, id])

  async function submit(event: FormEvent) {
    event.preventDefault()
    if (who === 'pick' && picked.length === 0) {
      setMessage({ key: 'odev.assign.pickSome', kind: 'error' })
      return
    }
    const ids = who === 'all' ? null : picked
    const count = await run(() => cloudClient.assignHomework(classId, ids, week, note, due || null))
    if (count !== undefined) setMessage({ key: 'odev.assign.sent', values: { count }, kind: 'ok' })
  }

  return (
    <form className="homework-form" onSubmit={submit}>
      <SelectField
        label={t('odev.assign.week')}
        choices={COURSE_WEEKS.map((n) => ({ value: String(n), label: weekLabel(n) }))}
        value={String(week)}
        onChoose={(chosen) => setWeek(Number(chosen))}
      />
      <fieldset>
        <legend>{t('odev.assign.who')}</legend>
        {recipients.map((value) => (
          <label key={value} className="desk-pick">
            <input
              type="radio"
              name="recipients"
              checked={who === value}
              onChange={() => setWho(value)}
            />
            {t(`odev.assign.${value}`)}
          </label>
        ))}
      </fieldset>
      {students?.length === 0 && <p className="g-hint">{t('odev.assign.noStudents')}</p>}
      {who === 'pick' && (
        <ul className="homework-picks">
          {students?.map(({ id, studentCode }) => (
            <li key={id}>
              <label className="desk-pick">
                <input type="checkbox" checked={picked.includes(id)} onChange={() => toggle(id)} />
                {studentCode}
              </label>
            </li>
          ))}
        </ul>
      )}
      <label className="g-field">
        {t('odev.assign.note')}
        <textarea
          rows={2}
          maxLength={HOMEWORK_NOTE_MAX}
          value={note}
          onChange={(event) => setNote(event.target.value)}
        />
        <span className="g-hint">{t('odev.assign.noteHelp', { max: HOMEWORK_NOTE_MAX })}</span>
      </label>
      <TextField label={t('odev.assign.due')} type="date" value={due} onChange={setDue} />
      <Button type="submit" isPrimary disabled={busy || !students?.length}>
        {t('odev.assign.send')}
      </Button>
      <MessageLine message={message} />
    </form>
  )
}
