import type { PieceSummary } from '@tuvo/kiremo'
import { buttonClass } from '@tuvo/ui'
import { useId, useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { getSetting, putSetting } from '../../db'
import { KEPT_SETTINGS } from '../../drawer'
import { listLibraryPieces } from '../../library'
import { useTwoTap } from '../../platform'
import { PageNav } from '../shell/PageNav'
import { useStored } from '../shell/useStored'
import { EmptyShelf } from './EmptyShelf'
import { type NotebookGroup, notebookGroups } from './notebookWeek'
import { PieceBlock } from './PieceBlock'
import { useShownPieces } from './useShownPieces'
import './library.css'
import './notebook.css'

function readMarks(stored: unknown): string[] {
  return Array.isArray(stored) ? stored.filter((id) => typeof id === 'string') : []
}

const loadMarks = async () => readMarks(await getSetting(KEPT_SETTINGS.stagePlayed))

interface WorkProps {
  piece: PieceSummary
  twoTap: ReturnType<typeof useTwoTap>
  /** Undefined until the stored marks are read, so that a tick can't overwrite them. */
  marks: string[] | undefined
  onMark(id: string): void
}

function Work({ piece, twoTap, marks, onMark }: WorkProps) {
  const { t } = useTranslation()
  const { id, title, noteCount } = piece
  return (
    <li className="piece-row">
      <PieceBlock summary={piece} twoTap={twoTap} label={t('games.notebook.open')} />
      <div className="piece-name">
        <strong>{title || t('library.untitled')}</strong>
        <small>{t('games.notebook.notes', { count: noteCount })}</small>
      </div>
      <label className="g-switch piece-more">
        <input
          type="checkbox"
          checked={marks?.includes(id) ?? false}
          disabled={!marks}
          onChange={() => onMark(id)}
        />
        {t('games.notebook.played')}
      </label>
    </li>
  )
}

function Group({ group, ...work }: { group: NotebookGroup } & Omit<WorkProps, 'piece'>) {
  const { t } = useTranslation()
  const headingId = useId()
  const { week, pieces } = group
  return (
    <section className="notebook-week" aria-labelledby={headingId}>
      <h2 id={headingId}>
        {week === 'other' ? t('games.notebook.other') : t('games.notebook.week', { week })}
      </h2>
      <ul className="library-shelf">
        {pieces.map((piece) => (
          <Work key={piece.id} piece={piece} {...work} />
        ))}
      </ul>
    </section>
  )
}

/** The weeks, with their pieces in the order in which a child comes to them. */
function Weeks({ pieces, ...work }: { pieces: PieceSummary[] } & Omit<WorkProps, 'piece'>) {
  const inOrder = useMemo(() => notebookGroups(pieces).flatMap((group) => group.pieces), [pieces])
  const groups = notebookGroups(useShownPieces(inOrder))
  return groups.map((group) => <Group key={group.week} group={group} {...work} />)
}

/** The child's works, week by week, and which of them were played on stage. */
export default function NotebookPage() {
  const { t } = useTranslation()
  const twoTap = useTwoTap()
  const { value: pieces } = useStored(listLibraryPieces)
  const { value: marks, setValue: setMarks } = useStored(loadMarks)

  const mark = (id: string) => {
    if (!marks) return
    const changed = marks.includes(id) ? marks.filter((other) => other !== id) : [...marks, id]
    setMarks(changed)
    void putSetting(KEPT_SETTINGS.stagePlayed, changed)
  }
  const groups = notebookGroups(pieces ?? [])
  const summary = t('games.notebook.summary', {
    total: pieces?.length ?? 0,
    weeks: groups.filter(({ week }) => week !== 'other').length,
    stage: marks?.length ?? 0,
  })
  return (
    <main className="rv-page library notebook">
      <PageNav title={t('games.notebook.title')} sub={summary} />
      {!pieces && <p role="status">{t('games.notebook.loading')}</p>}
      {pieces?.length === 0 && (
        <EmptyShelf>
          <p>{t('games.notebook.empty')}</p>
          <a className={buttonClass({ isPrimary: true })} href="#editor">
            {t('games.duet.goEditor')}
          </a>
        </EmptyShelf>
      )}
      {pieces && <Weeks pieces={pieces} twoTap={twoTap} marks={marks} onMark={mark} />}
    </main>
  )
}
