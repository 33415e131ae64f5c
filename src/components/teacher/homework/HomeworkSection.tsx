import { ChoiceGroup } from '@tuvo/ui'
import { useCallback, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { ClassSource, TaughtClass, TaughtStudent } from '../../../classroom/classes'
import { useAction } from '../../../cloud'
import { MessageLine } from '../../shell/MessageLine'
import { useAskAgain } from '../../shell/useAskAgain'
import { useLatestAnswer } from '../../shell/useLatestAnswer'
import { ClassSelect, useSelectedClass } from '../ClassSelect'
import { AssignForm } from './AssignForm'
import { AttendanceView } from './AttendanceView'
import { HomeworkList } from './HomeworkList'
import { TeacherPinForm } from './TeacherPinForm'
import './homework.css'

const HOMEWORK_VIEWS = ['assign', 'list', 'attendance', 'pin'] as const
type HomeworkView = (typeof HOMEWORK_VIEWS)[number]

const classViews = { list: HomeworkList, attendance: AttendanceView }

interface HomeworkSectionProps {
  source: ClassSource
  classes: readonly TaughtClass[]
}

function ClassHomework({ source, classes }: HomeworkSectionProps) {
  const { t } = useTranslation()
  const { message, run, setMessage } = useAction()
  const latest = useLatestAnswer()
  const [view, setView] = useState<HomeworkView>('assign')
  const taught = useSelectedClass(classes)
  const classId = taught?.id
  /** The students, with their class: so they aren't shown for another one. */
  const [loaded, setLoaded] = useState<{ classId: string; students: TaughtStudent[] }>()

  const load = useCallback(async () => {
    if (!classId) return
    await latest(source.listStudents(classId), (students) => {
      setLoaded({ classId, students })
      setMessage(undefined)
    })
  }, [source, classId, latest, setMessage])
  useEffect(() => {
    void run(load)
  }, [run, load])
  useAskAgain(message !== undefined, load)

  const students = loaded?.classId === classId ? loaded?.students : undefined
  const ClassView = view === 'list' || view === 'attendance' ? classViews[view] : null
  return (
    <section className="desk-section" aria-label={t('odev.tab')}>
      <div className="desk-line">
        <ClassSelect
          label={t('odev.assign.class')}
          none={t('odev.assign.pickClass')}
          classes={classes}
        />
        <ChoiceGroup
          label={t('odev.tab')}
          choices={HOMEWORK_VIEWS.map((value) => ({ value, label: t(`odev.sections.${value}`) }))}
          value={view}
          onChoose={setView}
          layout="close"
        />
      </div>
      <MessageLine message={message} />
      {view === 'pin' && <TeacherPinForm />}
      {view !== 'pin' && !taught && <p className="g-hint">{t('odev.att.noClass')}</p>}
      {view === 'assign' && taught && <AssignForm classId={taught.id} students={students} />}
      {ClassView && taught && students && (
        <ClassView
          key={taught.id}
          classId={taught.id}
          classTitle={taught.name}
          students={students}
        />
      )}
    </section>
  )
}

/** Homework and attendance of a class. Both live on the server. */
export function HomeworkSection(props: HomeworkSectionProps) {
  const { t } = useTranslation()
  if (props.source.mode === 'cloud') return <ClassHomework {...props} />
  return <p className="rv-notice">{t('odev.needServer')}</p>
}
