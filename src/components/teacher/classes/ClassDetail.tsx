import { Button } from '@tuvo/ui'
import { useCallback, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { ClassSource, JoinCard, TaughtClass, TaughtStudent } from '../../../classroom/classes'
import { useAction } from '../../../cloud'
import { IkonTekrar } from '../../ikon'
import { CodeListForm } from '../../shell/CodeListForm'
import { MessageLine } from '../../shell/MessageLine'
import { TuvoAddForm } from '../../shell/TuvoAddForm'
import { useFirstLoad } from '../../shell/useFirstLoad'
import { useLatestAnswer } from '../../shell/useLatestAnswer'
import { usePickedStudents } from '../../shell/usePickedStudents'
import { CardsSheet } from './CardsSheet'
import { StudentRow } from './StudentRow'

interface ClassDetailProps {
  source: ClassSource
  taught: TaughtClass
  /** Whether the class was just opened, and so needs students next. */
  isNew: boolean
}

/** The students of one class, and the cards with which they come in. */
export function ClassDetail({ source, taught, isNew }: ClassDetailProps) {
  const { t } = useTranslation()
  const action = useAction()
  const { message, busy, run } = action
  const latest = useLatestAnswer()
  const [students, setStudents] = useState<TaughtStudent[]>()
  const { picked, toggle, pickAdded, clear } = usePickedStudents(students ?? [])
  const [parentCodes, setParentCodes] = useState<ReadonlyMap<string, string>>(new Map())
  const [cards, setCards] = useState<JoinCard[]>([])

  const load = useCallback(
    () => latest(source.listStudents(taught.id), setStudents),
    [source, taught.id, latest],
  )
  useFirstLoad(action, !students, load)

  const codes = useRef<HTMLTextAreaElement>(null)
  useEffect(() => {
    if (isNew) codes.current?.focus()
  }, [isNew])

  const withCards = picked.length > 0 ? picked : (students ?? [])
  const isForAll = withCards.length === (students ?? []).length

  const add = (codes: string[]) =>
    latest(source.addStudents(taught.id, codes), (listed) => {
      pickAdded(listed)
      setStudents(listed)
    })
  const makeParentCode = (id: string) =>
    run(async () => {
      const code = await source.createParentLink(id)
      setParentCodes((codes) => new Map([...codes, [id, code]]))
    })
  const issueCards = () =>
    run(async () => {
      const ids = withCards.map(({ id }) => id)
      setCards(await source.issueCards(taught.id, ids))
      clear()
    })

  return (
    <div className="class-detail">
      <header>
        <h2>{taught.name}</h2>
        <span>{t('teacher.classes.joinCode', { code: taught.joinCode })}</span>
        <Button size="small" disabled={busy} onClick={() => run(load)}>
          <IkonTekrar />
          {t('cloud.teacher.refresh')}
        </Button>
      </header>
      {students?.length === 0 && <p className="g-hint">{t('cloud.teacher.noStudents')}</p>}
      {students && students.length > 0 && (
        <table className="desk-table">
          <tbody>
            {students.map((student) => (
              <StudentRow
                key={student.id}
                source={source}
                student={student}
                isPicked={picked.includes(student)}
                onPick={() => toggle(student.id)}
                parentCode={parentCodes.get(student.id)}
                onParentCode={() => makeParentCode(student.id)}
                busy={busy}
                reload={load}
              />
            ))}
          </tbody>
        </table>
      )}
      <CodeListForm ref={codes} label={t('teacher.classes.addCodes')} action={action} add={add} />
      {source.mode === 'cloud' && <TuvoAddForm classId={taught.id} onChanged={load} />}
      {!source.canSeeStudentWork && (
        <p className="g-hint">{t('teacher.classes.consentNeedsServer')}</p>
      )}
      {!source.canParentLink && <p className="g-hint">{t('teacher.classes.parentNeedsServer')}</p>}
      <div className="desk-bar">
        <Button
          isPrimary={cards.length === 0}
          disabled={busy || withCards.length === 0}
          onClick={issueCards}
        >
          {t(`teacher.cards.${isForAll ? 'issueAll' : 'issueSelected'}`)}
        </Button>
      </div>
      <MessageLine message={message} />
      {cards.length > 0 && <CardsSheet cards={cards} onDismiss={() => setCards([])} />}
    </div>
  )
}
