import { Button, joinClasses } from '@tuvo/ui'
import { useCallback, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { ClassSource, TaughtClass } from '../../../classroom/classes'
import { useDesk } from '../../../classroom/desk'
import { useLiveTeacher } from '../../../classroom/liveTeacher'
import { useAction } from '../../../cloud'
import { useTwoTap } from '../../../platform'
import { MessageLine } from '../../shell/MessageLine'
import { TwoTapButton } from '../../shell/TwoTapButton'
import { useLatestAnswer } from '../../shell/useLatestAnswer'
import { useSelectedClass } from '../ClassSelect'
import { ClassDetail } from './ClassDetail'
import { CreateClassForm } from './CreateClassForm'
import { LevelSquares } from './LevelSquares'

interface ClassesSectionProps {
  source: ClassSource
  classes: readonly TaughtClass[]
  reload(): Promise<void>
}

function useArchivedClasses(source: ClassSource) {
  const [archived, setArchived] = useState<TaughtClass[]>([])
  const latest = useLatestAnswer()
  const reload = useCallback(
    // If this fails, the list stays as it was, which does no harm.
    () => latest(source.listArchivedClasses(), setArchived).catch(() => {}),
    [source, latest],
  )
  useEffect(() => {
    void reload()
  }, [reload])
  return { archived, reload }
}

interface ClassItemProps {
  taught: TaughtClass
  isSelected: boolean
  busy: boolean
  twoTap: ReturnType<typeof useTwoTap>
  onArchive(): void
}

function ClassItem({ taught, isSelected, busy, twoTap, onArchive }: ClassItemProps) {
  const { t } = useTranslation()
  const selectClass = useDesk((state) => state.selectClass)
  const isLive = useLiveTeacher(({ classRef }) => classRef?.id === taught.id)
  return (
    <li className={joinClasses(isSelected && 'is-on')}>
      <b>{taught.name}</b>
      <code>{taught.joinCode}</code>
      <LevelSquares level={taught.level} />
      <Button size="small" aria-pressed={isSelected} onClick={() => selectClass(taught.id)}>
        {t('teacher.classes.select')}
      </Button>
      <TwoTapButton
        isQuiet
        isRisky
        size="small"
        twoTap={twoTap}
        tapId={taught.id}
        question={t(`teacher.classes.${isLive ? 'archiveLive' : 'archiveConfirm'}`)}
        aria-label={t('teacher.classes.archiveLabel', { name: taught.name })}
        disabled={busy}
        onConfirm={onArchive}
      >
        {t('teacher.classes.archive')}
      </TwoTapButton>
    </li>
  )
}

interface ArchivedClassesProps {
  classes: readonly TaughtClass[]
  busy: boolean
  onReturn(taught: TaughtClass): void
}

function ArchivedClasses({ classes, busy, onReturn }: ArchivedClassesProps) {
  const { t } = useTranslation()
  return (
    <details className="desk-archive">
      <summary>{t('teacher.classes.archivedTitle', { count: classes.length })}</summary>
      {classes.length === 0 && <p className="g-hint">{t('teacher.classes.archivedEmpty')}</p>}
      <ul className="class-list">
        {classes.map((taught) => (
          <li key={taught.id}>
            <b>{taught.name}</b>
            <code>{taught.joinCode}</code>
            <Button
              size="small"
              aria-label={t('teacher.classes.unarchiveLabel', { name: taught.name })}
              disabled={busy}
              onClick={() => onReturn(taught)}
            >
              {t('teacher.classes.unarchive')}
            </Button>
          </li>
        ))}
      </ul>
    </details>
  )
}

/** Where a teacher opens classes, and works on the one she has picked. */
export function ClassesSection({ source, classes, reload }: ClassesSectionProps) {
  const { t } = useTranslation()
  const { message, busy, run, setMessage } = useAction()
  const twoTap = useTwoTap()
  const selectClass = useDesk((state) => state.selectClass)
  const selected = useSelectedClass(classes)
  const { archived, reload: reloadArchived } = useArchivedClasses(source)
  const [newClassId, setNewClassId] = useState<string>()

  const change = (action: () => Promise<void>) =>
    run(async () => {
      await action()
      await Promise.all([reload(), reloadArchived()])
      return true
    })

  const create = async (...settings: Parameters<ClassSource['createClass']>) =>
    (await change(async () => {
      const { id } = await source.createClass(...settings)
      setNewClassId(id)
      selectClass(id)
    })) === true

  const archive = async ({ id }: TaughtClass) => {
    const isDone = await change(async () => {
      await source.archiveClass(id)
      if (useDesk.getState().selectedClassId === id) selectClass(null)
    })
    if (isDone) setMessage({ key: 'teacher.classes.archived', kind: 'ok' })
  }

  const unarchive = async ({ id }: TaughtClass) => {
    if (await change(() => source.unarchiveClass(id)))
      setMessage({ key: 'teacher.classes.unarchived', kind: 'ok' })
  }

  return (
    <section className="desk-columns" aria-label={t('teacher.tabs.classes')}>
      <div>
        <CreateClassForm busy={busy} isFirst={classes.length === 0} create={create} />
        <MessageLine message={message} />
        {classes.length === 0 && <p className="g-hint">{t('cloud.teacher.noClasses')}</p>}
        <ul className="class-list">
          {classes.map((taught) => (
            <ClassItem
              key={taught.id}
              taught={taught}
              isSelected={taught === selected}
              busy={busy}
              twoTap={twoTap}
              onArchive={() => archive(taught)}
            />
          ))}
        </ul>
        <ArchivedClasses classes={archived} busy={busy} onReturn={unarchive} />
      </div>
      {selected && (
        <ClassDetail
          key={selected.id}
          source={source}
          taught={selected}
          isNew={selected.id === newClassId}
        />
      )}
    </section>
  )
}
