import { localDateKey } from '@tuvo/lessons'
import { Button, joinClasses } from '@tuvo/ui'
import { useCallback, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { TaughtStudent } from '../../../classroom/classes'
import { cloudClient, useAction } from '../../../cloud'
import { useOwnTap } from '../../../platform'
import { IkonOnay } from '../../ikon'
import { MessageLine } from '../../shell/MessageLine'
import { TextField } from '../../shell/TextField'
import { useLatestAnswer } from '../../shell/useLatestAnswer'
import { usePrintPath } from '../../shell/usePrintPath'

interface AttendanceViewProps {
  classId: string
  /** On paper nothing else names the class. */
  classTitle: string
  students: readonly TaughtStudent[]
}

const nobody: ReadonlySet<string> = new Set()

/** Who came on a day. A row changes once the server has noted it. */
export function AttendanceView({ classId, classTitle, students }: AttendanceViewProps) {
  const { t, i18n } = useTranslation()
  const { message, busy, run } = useAction()
  const latest = useLatestAnswer()
  const isOwnTap = useOwnTap()
  const [day, setDay] = useState(() => localDateKey(new Date()))
  const [present, setPresent] = useState(nobody)
  const list = useRef<HTMLElement>(null)
  usePrintPath(list)

  const load = useCallback(
    () => latest(cloudClient.listAttendance(classId, day), (ids) => setPresent(new Set(ids))),
    [classId, day, latest],
  )
  useEffect(() => {
    setPresent(nobody)
    void run(load)
  }, [run, load])

  const toggle = (id: string) => {
    if (!isOwnTap(id)) return
    void run(async () => {
      await cloudClient.markAttendance(classId, id, day, !present.has(id))
      await load()
    })
  }

  const dateText = new Date(`${day}T12:00`).toLocaleDateString(i18n.language, {
    dateStyle: 'full',
  })
  return (
    <section ref={list} className="rv-print-list">
      <header>
        <h2 className="on-paper">{`${classTitle} · ${dateText}`}</h2>
        <TextField
          label={t('odev.att.date')}
          type="date"
          value={day}
          onChange={(chosen) => chosen && setDay(chosen)}
        />
        <p>{t('odev.att.count', { n: present.size, total: students.length })}</p>
      </header>
      <MessageLine message={message} />
      <ul>
        {students.map(({ id, studentCode }) => {
          const isPresent = present.has(id)
          return (
            <li key={id}>
              <b>{studentCode}</b>
              <span className={joinClasses('g-chip', isPresent && 'is-ok')}>
                {isPresent && <IkonOnay />}
                {t(`odev.att.${isPresent ? 'present' : 'absent'}`)}
              </span>
              <Button size="small" disabled={busy} onClick={() => toggle(id)}>
                {t(`odev.att.${isPresent ? 'unmark' : 'mark'}`)}
              </Button>
            </li>
          )
        })}
      </ul>
    </section>
  )
}
