import type { PieceSummary } from '@tuvo/kiremo'
import { Button, joinClasses } from '@tuvo/ui'
import { Fragment, type KeyboardEvent, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { levelName, type TextName, useUiLanguage } from '../../i18n'
import {
  deleteLibraryPiece,
  duplicateLibraryPiece,
  getLibraryPiece,
  MAX_TITLE_LENGTH,
  renameLibraryPiece,
} from '../../library'
import type { useTwoTap } from '../../platform'
import { useEditorStore } from '../../store/editor'
import { TwoTapButton } from '../shell/TwoTapButton'
import { ExportMenu } from './ExportMenu'
import type { LibraryMessage } from './messages'
import { PieceBlock } from './PieceBlock'

interface PieceRowProps {
  summary: PieceSummary
  twoTap: ReturnType<typeof useTwoTap>
  tell(message: LibraryMessage): void
  onChange(): void
}

/** Making a format takes much longer than using it, and a shelf can hold hundreds of pieces. */
const timeFormats = new Map<string, Intl.DateTimeFormat[]>()

function timeFormatsOf(language: string): Intl.DateTimeFormat[] {
  const made = timeFormats.get(language) ?? [
    new Intl.DateTimeFormat(language),
    new Intl.DateTimeFormat(language, { hour: '2-digit', minute: '2-digit' }),
  ]
  timeFormats.set(language, made)
  return made
}

function timeText(updatedAt: number, language: string): string {
  const date = new Date(updatedAt)
  if (Number.isNaN(date.getTime())) return ''
  return timeFormatsOf(language)
    .map((format) => format.format(date))
    .join(' ')
}

function Facts({ summary }: { summary: PieceSummary }) {
  const { t } = useTranslation()
  const language = useUiLanguage()
  const { level, order, noteCount, updatedAt, authorCode } = summary
  const facts = {
    level: levelName(level, t),
    order: order.join('–'),
    size: t('library.noteCount', { count: noteCount }),
    time: timeText(updatedAt, language),
    authorCode,
  }
  const known = Object.entries(facts).filter(([, fact]) => fact)
  return (
    <small>
      {known.map(([name, fact], i) => (
        <Fragment key={name}>
          {i > 0 && ' · '}
          <span>{fact}</span>
        </Fragment>
      ))}
    </small>
  )
}

interface RenameProps {
  title: string
  onRename(title: string): void
  onLeave(): void
}

function Rename({ title, onRename, onLeave }: RenameProps) {
  const { t } = useTranslation()
  const [typed, setTyped] = useState(title)
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Escape') onLeave()
    if (event.key !== 'Enter') return
    // Else the same key press would also reach the button that gets the focus next.
    event.preventDefault()
    onRename(typed)
  }
  return (
    <div className="piece-rename">
      <label className="g-field">
        <span className="sr-only">{t('library.rename')}</span>
        <input
          // biome-ignore lint/a11y/noAutofocus: the child has just asked to write here
          autoFocus
          value={typed}
          maxLength={MAX_TITLE_LENGTH}
          onChange={(event) => setTyped(event.target.value)}
          onKeyDown={onKeyDown}
        />
      </label>
      <Button size="small" onClick={() => onRename(typed)}>
        {t('library.renameOk')}
      </Button>
    </div>
  )
}

type Outcome = TextName<'library.msg'>

/** A saved piece on its shelf. */
export function PieceRow({ summary, twoTap, tell, onChange }: PieceRowProps) {
  const { t } = useTranslation()
  const { id, title } = summary
  const isOpen = useEditorStore(({ piece }) => piece.id === id)
  const [isRenaming, setIsRenaming] = useState(false)
  const renameButton = useRef<HTMLButtonElement>(null)

  const finish = (isDone: boolean, done: Outcome, failed: Outcome = 'failed') => {
    tell({ kind: isDone ? 'ok' : 'error', key: `library.msg.${isDone ? done : failed}` })
    onChange()
  }
  const duplicate = async () =>
    finish(await duplicateLibraryPiece(id, t('library.copySuffix')), 'duplicated')
  const remove = async () => finish(await deleteLibraryPiece(id), 'deleted')
  const leaveRename = () => {
    renameButton.current?.focus()
    setIsRenaming(false)
  }
  const rename = async (newTitle: string) => {
    leaveRename()
    const failed = newTitle.trim() ? 'failed' : 'renameEmpty'
    finish(await renameLibraryPiece(id, newTitle), 'renamed', failed)
  }

  return (
    <li
      className={joinClasses('piece-row', isOpen && 'is-open')}
      aria-current={isOpen || undefined}
    >
      <PieceBlock
        summary={summary}
        twoTap={twoTap}
        label={t('library.open')}
        onFailure={() => tell({ kind: 'error', key: 'library.msg.openFailed', values: { title } })}
      />
      <div className="piece-name">
        {isRenaming ? (
          <Rename title={title} onRename={rename} onLeave={leaveRename} />
        ) : (
          <strong>{title || t('library.untitled')}</strong>
        )}
        <Facts summary={summary} />
      </div>
      <div className="piece-more">
        <Button isQuiet size="small" onClick={duplicate}>
          {t('library.duplicate')}
        </Button>
        <Button ref={renameButton} isQuiet size="small" onClick={() => setIsRenaming(true)}>
          {t('library.rename')}
        </Button>
        <TwoTapButton
          isQuiet
          size="small"
          twoTap={twoTap}
          tapId={`delete-${id}`}
          isRisky
          question={t('library.confirmDelete')}
          onConfirm={remove}
        >
          {t('library.delete')}
        </TwoTapButton>
        <ExportMenu getPiece={() => getLibraryPiece(id)} idPrefix={`row-${id}`} />
      </div>
    </li>
  )
}
