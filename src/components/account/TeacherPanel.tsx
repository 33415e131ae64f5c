import { Button } from '@tuvo/ui'
import { type FormEvent, useCallback, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { type ClassRow, cloudClient, useAction } from '../../cloud'
import { MessageLine } from '../shell/MessageLine'
import { TextField } from '../shell/TextField'
import { useFirstLoad } from '../shell/useFirstLoad'
import { useLatestAnswer } from '../shell/useLatestAnswer'
import { TeacherClassCard } from './TeacherClassCard'

const CLASS_NAME_MAX = 60

/** The teacher's classes, right after signing in. */
export function TeacherPanel() {
  const { t } = useTranslation()
  const { message, busy, run } = useAction()
  // The list has an action of its own, so that a class can be opened while it is still loading.
  const listing = useAction()
  const latest = useLatestAnswer()
  const [classes, setClasses] = useState<ClassRow[]>()
  const nameField = useRef<HTMLInputElement>(null)
  const [name, setName] = useState('')

  const load = useCallback(() => latest(cloudClient.listClasses(), setClasses), [latest])
  useFirstLoad(listing, !classes, load)

  function open(event: FormEvent) {
    event.preventDefault()
    if (!name.trim()) {
      nameField.current?.focus()
      return
    }
    void run(async () => {
      await cloudClient.createClass(name.trim().slice(0, CLASS_NAME_MAX))
      setName('')
      await load()
    })
  }

  return (
    <section className="teacher-classes" aria-labelledby="classes-title">
      <h2 id="classes-title">{t('cloud.teacher.classes')}</h2>
      <form className="field-and-button" onSubmit={open}>
        <TextField
          ref={nameField}
          label={t('cloud.teacher.className')}
          maxLength={CLASS_NAME_MAX}
          autoComplete="off"
          value={name}
          onChange={setName}
        />
        <Button type="submit" disabled={busy}>
          {t('cloud.teacher.createClass')}
        </Button>
      </form>
      <MessageLine message={message ?? listing.message} />
      {classes?.length === 0 && !busy && <p>{t('cloud.teacher.noClasses')}</p>}
      {classes?.map((row) => (
        <TeacherClassCard key={row.id} cls={row} />
      ))}
    </section>
  )
}
