import type { KiremoFile } from '@tuvo/kiremo'
import { Button } from '@tuvo/ui'
import { useCallback, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { ClassPieceItem, ClassSource, TaughtClass } from '../../classroom/classes'
import { useAction } from '../../cloud'
import { dayText } from '../../i18n'
import { PieceViewer } from '../live/PieceViewer'
import { MessageLine } from '../shell/MessageLine'
import { useLatestAnswer } from '../shell/useLatestAnswer'
import { ClassSelect, useSelectedClass } from './ClassSelect'

interface PiecesSectionProps {
  source: ClassSource
  classes: readonly TaughtClass[]
}

interface OpenPiece {
  classId: string
  item: ClassPieceItem
  file: KiremoFile
}

function ClassPieces({ source, classes }: PiecesSectionProps) {
  const { t, i18n } = useTranslation()
  const { message, busy, run } = useAction()
  const latestList = useLatestAnswer()
  const latestPiece = useLatestAnswer()
  const [pieces, setPieces] = useState<ClassPieceItem[]>()
  const [open, setOpen] = useState<OpenPiece>()
  const classId = useSelectedClass(classes)?.id

  const load = useCallback(
    () => latestList(classId ? source.listPieces(classId) : Promise.resolve(undefined), setPieces),
    [source, classId, latestList],
  )
  useEffect(() => {
    setPieces(undefined)
    void run(load)
  }, [run, load])

  const openPiece = (item: ClassPieceItem) =>
    run(() =>
      latestPiece(source.loadPiece(item.id), (record) =>
        setOpen(record && classId ? { classId, item, file: record.file } : undefined),
      ),
    )
  const shown = open?.classId === classId ? open : undefined

  return (
    <section className="desk-section pieces-desk" aria-label={t('teacher.tabs.pieces')}>
      <div className="desk-line">
        <ClassSelect
          label={t('teacher.pieces.class')}
          none={t('teacher.pieces.pickClass')}
          classes={classes}
        />
        <Button disabled={busy || !classId} onClick={() => run(load)}>
          {t('cloud.teacher.refresh')}
        </Button>
      </div>
      {pieces?.length === 0 && <p className="g-hint">{t('cloud.teacher.noPieces')}</p>}
      <ul className="desk-rows">
        {pieces?.map((item) => (
          <li key={item.id}>
            <b>{item.title || t('teacher.pieces.untitled')}</b>
            <span>{item.studentCode}</span>
            <time dateTime={item.updatedAt}>{dayText(item.updatedAt, i18n.language)}</time>
            <Button
              size="small"
              aria-pressed={shown?.item.id === item.id}
              disabled={busy}
              onClick={() => openPiece(item)}
            >
              {t('teacher.pieces.open')}
            </Button>
          </li>
        ))}
      </ul>
      {shown && (
        <PieceViewer
          key={shown.item.id}
          file={shown.file}
          title={`${shown.item.studentCode} · ${shown.item.title}`}
          staffToggle
        />
      )}
      <MessageLine message={message} />
    </section>
  )
}

/** What the students of a class have saved, to be heard and seen but not changed. */
export function PiecesSection(props: PiecesSectionProps) {
  const { t } = useTranslation()
  if (props.source.canSeeStudentWork) return <ClassPieces {...props} />
  return <p className="rv-notice">{t('teacher.pieces.needServer')}</p>
}
