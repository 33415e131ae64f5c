import { Button, joinClasses } from '@tuvo/ui'
import { useCallback, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { TaughtStudent } from '../../../classroom/classes'
import { cloudClient, type HomeworkRow, useAction } from '../../../cloud'
import { dayText, type Translate } from '../../../i18n'
import { IkonOnay, IkonSayac } from '../../ikon'
import { MessageLine } from '../../shell/MessageLine'
import { useFirstLoad } from '../../shell/useFirstLoad'
import { useLatestAnswer } from '../../shell/useLatestAnswer'
import { usePrintPath } from '../../shell/usePrintPath'

interface HomeworkListProps {
  classId: string
  /** Printed above the list, as nothing else names the class on paper. */
  classTitle: string
  students: readonly TaughtStudent[]
}

/** When it was done, until when it should be, and what the teacher added. */
function detailsOf({ doneAt, dueOn, note }: HomeworkRow, t: Translate, language: string): string {
  return [
    doneAt && t('odev.list.doneAt', { date: dayText(doneAt, language) }),
    dueOn && t('odev.list.due', { date: dayText(dueOn, language) }),
    note,
  ]
    .filter(Boolean)
    .join(' · ')
}

/** What the class was given, the latest week first. */
export function HomeworkList({ classId, classTitle, students }: HomeworkListProps) {
  const { t, i18n } = useTranslation()
  const action = useAction()
  const { message, busy, run } = action
  const latest = useLatestAnswer()
  const [homework, setHomework] = useState<HomeworkRow[]>()
  const list = useRef<HTMLElement>(null)
  usePrintPath(list)

  const load = useCallback(
    () => latest(cloudClient.listClassHomework(classId), setHomework),
    [classId, latest],
  )
  useFirstLoad(action, !homework, load)

  const codes = new Map(students.map(({ id, studentCode }) => [id, studentCode]))
  const rows = homework
    ?.map((row) => ({ ...row, code: codes.get(row.studentId) ?? '?' }))
    .sort((a, b) => b.week - a.week || a.code.localeCompare(b.code, i18n.language))

  return (
    <section ref={list} className="rv-print-list">
      <header>
        <h2 className="on-paper">{classTitle}</h2>
        <h2>{t('odev.list.title')}</h2>
        <Button size="small" disabled={busy} onClick={() => run(load)}>
          {t('odev.list.refresh')}
        </Button>
      </header>
      <MessageLine message={message} />
      {rows?.length === 0 && <p className="g-hint">{t('odev.list.empty')}</p>}
      <ul>
        {rows?.map((row) => (
          <li key={row.id}>
            <b>{`${row.code} · ${t('odev.assign.weekN', { n: row.week })}`}</b>
            <span className={joinClasses('g-chip', row.doneAt && 'is-ok')}>
              {row.doneAt ? <IkonOnay /> : <IkonSayac />}
              {t(`odev.list.${row.doneAt ? 'done' : 'assigned'}`)}
            </span>
            <small>{detailsOf(row, t, i18n.language)}</small>
          </li>
        ))}
      </ul>
    </section>
  )
}
