import { COURSE_WEEKS } from '@tuvo/lessons'
import { Button } from '@tuvo/ui'
import { type FormEvent, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { TaughtStudent } from '../../../classroom/classes'
import { useDesk } from '../../../classroom/desk'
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

interface Homework {
  week: number
  who: (typeof recipients)[number]
  note: string
  due: string
}

/**
 * Gives homework. When the teacher turns to another class, the homework stays as she wrote it, but
 * the picked children don't.
 */
export function AssignForm(props: AssignFormProps) {
  const [homework, setHomework] = useState<Homework>({ week: 1, who: 'all', note: '', due: '' })
  return <ClassForm key={props.classId} {...props} homework={homework} onChange={setHomework} />
}

interface ClassFormProps extends AssignFormProps {
  homework: Homework
  onChange: (homework: Homework) => void
}

/** Gives a week of the course to the whole class or to some of it. */
function ClassForm({ classId, students, homework, onChange }: ClassFormProps) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const titles = useWeekTitles()
  const { message, busy, run, setMessage } = useAction()
  const { addUnservedClass, forgetUnservedClass } = useDesk()
  const form = useRef<HTMLFormElement>(null)
  const [picked, setPicked] = useState<readonly string[]>([])
  const { week, who, note, due } = homework
  const change = (part: Partial<Homework>) => onChange({ ...homework, ...part })
  // A teacher who leaves the form of a class needn't be sent to it any more.
  useEffect(() => () => forgetUnservedClass(classId), [forgetUnservedClass, classId])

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
    forgetUnservedClass(classId)
    const ids = who === 'all' ? null : picked
    const count = await run(() => cloudClient.assignHomework(classId, ids, week, note, due || null))
    if (count !== undefined) setMessage({ key: 'odev.assign.sent', values: { count }, kind: 'ok' })
    else if (!form.current) addUnservedClass(classId)
  }

  return (
    <form ref={form} className="homework-form" onSubmit={submit}>
      <SelectField
        label={t('odev.assign.week')}
        choices={COURSE_WEEKS.map((n) => ({ value: String(n), label: weekLabel(n) }))}
        value={String(week)}
        onChoose={(chosen) => change({ week: Number(chosen) })}
      />
      <fieldset>
        <legend>{t('odev.assign.who')}</legend>
        {recipients.map((value) => (
          <label key={value} className="desk-pick">
            <input
              type="radio"
              name="recipients"
              checked={who === value}
              onChange={() => change({ who: value })}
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
          onChange={(event) => change({ note: event.target.value })}
        />
        <span className="g-hint">{t('odev.assign.noteHelp', { max: HOMEWORK_NOTE_MAX })}</span>
      </label>
      <TextField
        label={t('odev.assign.due')}
        type="date"
        value={due}
        onChange={(chosen) => change({ due: chosen })}
      />
      <Button type="submit" isPrimary disabled={busy || !students?.length}>
        {t('odev.assign.send')}
      </Button>
      <MessageLine message={message} />
    </form>
  )
}
