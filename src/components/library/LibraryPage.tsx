import type { PieceSummary } from '@tuvo/kiremo'
import { ButtonLink, joinClasses } from '@tuvo/ui'
import { type ComponentProps, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { canOpenDatabase } from '../../db'
import { listLibraryPieces } from '../../library'
import { useTwoTap } from '../../platform'
import { PendingClips } from '../handoff/PendingClips'
import { PageNav } from '../shell/PageNav'
import { PieceConflicts } from '../shell/PieceConflicts'
import { useStored } from '../shell/useStored'
import { EmptyShelf } from './EmptyShelf'
import type { LibraryMessage } from './messages'
import { OpenPieceCard } from './OpenPieceCard'
import { PieceRow } from './PieceRow'
import { useShownPieces } from './useShownPieces'
import './piece-bar.css'
import './library.css'

async function loadLibrary() {
  const [pieces, canKeep] = await Promise.all([listLibraryPieces(), canOpenDatabase()])
  return { pieces, canKeep }
}

type TimedMessage = LibraryMessage & { at: number }

/** Stays in sight wherever the child is on the shelf, until it has been read. */
function MessageLine({ message }: { message: TimedMessage | undefined }) {
  const { t } = useTranslation()
  if (!message) return <div className="library-message" role="status" />
  const { kind, key, values, more = [], at } = message
  const isLong = kind === 'error' || more.length > 0
  return (
    <div className="library-message" role={kind === 'error' ? 'alert' : 'status'}>
      <div
        key={at}
        className={joinClasses('rv-notice', `library-message--${kind}`, isLong && 'is-long')}
      >
        {[{ key, values }, ...more].map((line) => (
          <p key={line.key}>{t(line.key, line.values)}</p>
        ))}
      </div>
    </div>
  )
}

interface ShelfProps extends Omit<ComponentProps<typeof PieceRow>, 'summary'> {
  pieces: PieceSummary[]
}

function Shelf({ pieces, ...row }: ShelfProps) {
  const { t } = useTranslation()
  return (
    <ul className="library-shelf" aria-label={t('library.title')}>
      {useShownPieces(pieces).map((summary) => (
        <PieceRow key={summary.id} summary={summary} {...row} />
      ))}
    </ul>
  )
}

/**
 * Opens the dictation sets on the teacher's desk. That is loaded only here, as children never need
 * it.
 */
async function showSets(): Promise<void> {
  const { useDesk } = await import('../../classroom/desk')
  useDesk.getState().setTab('sets')
}

/** "My pieces": everything the child has kept on this device. */
export default function LibraryPage() {
  const { t } = useTranslation()
  const { value: { pieces, canKeep } = {}, reload } = useStored(loadLibrary)
  const [message, setMessage] = useState<TimedMessage>()
  const tell = (told: LibraryMessage) => setMessage({ ...told, at: Date.now() })
  const twoTap = useTwoTap()
  const links = (
    <>
      <ButtonLink isQuiet size="small" href="#ogretmen" onClick={showSets}>
        {t('library.setsLink')}
      </ButtonLink>
      <ButtonLink size="small" href="#editor">
        {t('library.toEditor')}
      </ButtonLink>
    </>
  )
  return (
    <main className="rv-page library">
      <PageNav title={t('library.title')} sub={t('library.sub')} right={links} />
      {canKeep === false && (
        <p className="rv-notice rv-notice--retry" role="alert">
          {t('library.unavailable')}
        </p>
      )}
      <PieceConflicts onSettled={reload} />
      <OpenPieceCard twoTap={twoTap} tell={tell} onChange={reload} />
      <PendingClips onFailure={() => tell({ kind: 'error', key: 'library.korvo.failed' })} />
      {canKeep && pieces?.length === 0 && (
        <EmptyShelf>
          <p>{t('library.empty')}</p>
        </EmptyShelf>
      )}
      {pieces && pieces.length > 0 && (
        <Shelf pieces={pieces} twoTap={twoTap} tell={tell} onChange={reload} />
      )}
      <MessageLine message={message} />
    </main>
  )
}
