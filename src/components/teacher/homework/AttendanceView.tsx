import { localDateKey } from '@tuvo/lessons'
import { Button, joinClasses } from '@tuvo/ui'
import { useCallback, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { TaughtStudent } from '../../../classroom/classes'
import { cloudClient, useAction } from '../../../cloud'
import { IkonOnay } from '../../ikon'
import { MessageLine } from '../../shell/MessageLine'
import { TextField } from '../../shell/TextField'
import { useFirstLoad } from '../../shell/useFirstLoad'
import { useLatestAnswer } from '../../shell/useLatestAnswer'
import { usePrintPath } from '../../shell/usePrintPath'

interface AttendanceViewProps {
  classId: string
  /** Printed above the list, as nothing else names the class on paper. */
  classTitle: string
  students: readonly TaughtStudent[]
}

/** Who came on a day. A row changes once the server has noted it. */
export function AttendanceView({ classId, classTitle, students }: AttendanceViewProps) {
  const { t, i18n } = useTranslation()
  const action = useAction()
  const { message, busy, run } = action
  const latest = useLatestAnswer()
  const [day, setDay] = useState(() => localDateKey(new Date()))
  /** Who was present on which day. Nobody is shown as absent before the day is loaded. */
  const [loaded, setLoaded] = useState<{ day: string; present: ReadonlySet<string> }>()
  const present = loaded?.day === day ? loaded.present : undefined
  const list = useRef<HTMLElement>(null)
  usePrintPath(list)

  const load = useCallback(
    () =>
      latest(cloudClient.listAttendance(classId, day), (ids) =>
        setLoaded({ day, present: new Set(ids) }),
      ),
    [classId, day, latest],
  )
  useFirstLoad(action, !present, load)

  const mark = (id: string, isPresent: boolean) =>
    run(async () => {
      await cloudClient.markAttendance(classId, id, day, isPresent)
      await load()
    })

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
        {present && <p>{t('odev.att.count', { n: present.size, total: students.length })}</p>}
      </header>
      <MessageLine message={message} />
      <ul>
        {present &&
          students.map(({ id, studentCode }) => {
            const isPresent = present.has(id)
            return (
              <li key={id}>
                <b>{studentCode}</b>
                <span className={joinClasses('g-chip', isPresent && 'is-ok')}>
                  {isPresent && <IkonOnay />}
                  {t(`odev.att.${isPresent ? 'present' : 'absent'}`)}
                </span>
                <Button size="small" disabled={busy} onClick={() => mark(id, !isPresent)}>
                  {t(`odev.att.${isPresent ? 'unmark' : 'mark'}`)}
                </Button>
              </li>
            )
          })}
      </ul>
    </section>
  )
}
