import { Button } from '@tuvo/ui'
import { useCallback, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  type ClassRow,
  cloudClient,
  type RemotePieceSummary,
  type StudentCard,
  type StudentRow,
  useAction,
} from '../../cloud'
import { IkonOnay } from '../ikon'
import { CodeListForm } from '../shell/CodeListForm'
import { MessageLine } from '../shell/MessageLine'
import { ReleaseStudentButton } from '../shell/ReleaseStudentButton'
import { TuvoAddForm } from '../shell/TuvoAddForm'
import { useFirstLoad } from '../shell/useFirstLoad'
import { useLatestAnswer } from '../shell/useLatestAnswer'
import { usePickedStudents } from '../shell/usePickedStudents'
import { IssuedCards } from './IssuedCards'

interface StudentItemProps {
  student: StudentRow
  isSelected: boolean
  onSelect(): void
  busy: boolean
  parentCode: string | undefined
  onParentCode(): void
  onReleased(): Promise<void>
}

function StudentItem(props: StudentItemProps) {
  const { student, isSelected, onSelect, busy, parentCode, onParentCode, onReleased } = props
  const { id, studentCode, hasParent } = student
  const { t } = useTranslation()
  return (
    <li>
      <label className="class-pick">
        <input
          type="checkbox"
          aria-label={t('cloud.teacher.selectStudent', { code: studentCode })}
          checked={isSelected}
          onChange={onSelect}
        />
        <b>{studentCode}</b>
      </label>
      {hasParent && (
        <span className="g-chip">
          <IkonOnay /> {t('cloud.teacher.hasParent')}
        </span>
      )}
      <ReleaseStudentButton studentId={id} studentCode={studentCode} onReleased={onReleased} />
      {parentCode && (
        <span className="g-hint">{t('cloud.teacher.parentCodeShown', { code: parentCode })}</span>
      )}
      <Button
        size="small"
        aria-label={`${t('cloud.teacher.parentCode')}: ${studentCode}`}
        disabled={busy}
        onClick={onParentCode}
      >
        {t('cloud.teacher.parentCode')}
      </Button>
    </li>
  )
}

interface ClassPiecesProps {
  pieces: RemotePieceSummary[]
  students: StudentRow[]
}

function ClassPieces({ pieces, students }: ClassPiecesProps) {
  const { t } = useTranslation()
  if (pieces.length === 0) return <p className="g-hint">{t('cloud.teacher.noPieces')}</p>
  return (
    <ul className="g-rows">
      {pieces.map(({ id, title, studentId }) => (
        <li key={id}>
          <span>{title}</span>
          <code>{students.find((student) => student.id === studentId)?.studentCode}</code>
        </li>
      ))}
    </ul>
  )
}

/** One class: its codes, its cards, its pieces. */
export function TeacherClassCard({ cls }: { cls: ClassRow }) {
  const { t } = useTranslation()
  const action = useAction()
  const { message, busy, run } = action
  const latest = useLatestAnswer()
  const [students, setStudents] = useState<StudentRow[]>()
  const [pieces, setPieces] = useState<RemotePieceSummary[]>()
  const { picked, toggle, pickAdded, clear } = usePickedStudents(students ?? [])
  const [cards, setCards] = useState<StudentCard[]>([])
  const [parentCodes, setParentCodes] = useState<Partial<Record<string, string>>>({})

  const load = useCallback(() => {
    const both = Promise.all([
      cloudClient.listStudents(cls.id),
      cloudClient.listClassPieces(cls.id),
    ])
    return latest(both, ([loadedStudents, loadedPieces]) => {
      setStudents(loadedStudents)
      setPieces(loadedPieces)
    })
  }, [latest, cls.id])
  useFirstLoad(action, !students, load)

  const add = (codes: string[]) =>
    latest(cloudClient.addStudents(cls.id, codes), (listed) => {
      pickAdded(listed)
      setStudents(listed)
    })

  const makeParentCode = (id: string) =>
    run(async () => {
      const code = await cloudClient.createParentLink(id)
      setParentCodes((before) => ({ ...before, [id]: code }))
    })

  const issue = () =>
    run(async () => {
      setCards(await cloudClient.issueCards(picked.map(({ id }) => id)))
      clear()
    })

  return (
    <section className="teacher-class" aria-labelledby={`class-${cls.id}`}>
      <header>
        <h3 id={`class-${cls.id}`}>{cls.name}</h3>
        <p>{t('cloud.teacher.joinCode', { code: cls.joinCode })}</p>
      </header>
      <h4>{t('cloud.teacher.studentsTitle')}</h4>
      <CodeListForm label={t('cloud.teacher.addCodes')} action={action} add={add} />
      <TuvoAddForm classId={cls.id} onChanged={load} />
      {students?.length === 0 && <p className="g-hint">{t('cloud.teacher.noStudents')}</p>}
      <ul className="g-rows">
        {students?.map((student) => (
          <StudentItem
            key={student.id}
            student={student}
            isSelected={picked.includes(student)}
            onSelect={() => toggle(student.id)}
            busy={busy}
            parentCode={parentCodes[student.id]}
            onParentCode={() => makeParentCode(student.id)}
            onReleased={load}
          />
        ))}
      </ul>
      <Button disabled={busy || picked.length === 0} onClick={issue}>
        {t('cloud.teacher.issueCards')}
      </Button>
      {cards.length > 0 && <IssuedCards cards={cards} onHide={() => setCards([])} />}
      <header>
        <h4>{t('cloud.teacher.pieces')}</h4>
        <Button size="small" disabled={busy} onClick={() => run(load)}>
          {t('cloud.teacher.refresh')}
        </Button>
      </header>
      {students && pieces && <ClassPieces pieces={pieces} students={students} />}
      <MessageLine message={message} isAfloat />
    </section>
  )
}
