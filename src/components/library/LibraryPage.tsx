import { buttonClass, joinClasses } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { canOpenDatabase } from '../../db'
import { listLibraryPieces } from '../../library'
import { useTwoTap } from '../../platform'
import { PendingClips } from '../handoff/PendingClips'
import { PageNav } from '../menu/PageNav'
import { EmptyShelf } from './EmptyShelf'
import type { LibraryMessage } from './messages'
import { OpenPieceCard } from './OpenPieceCard'
import { PieceRow } from './PieceRow'
import { useFresh } from './useFresh'
import './piece-bar.css'
import './library.css'

async function loadLibrary() {
  const [pieces, canKeep] = await Promise.all([listLibraryPieces(), canOpenDatabase()])
  return { pieces, canKeep }
}

/** Stays in sight wherever the child is on the shelf. */
function MessageLine({ message }: { message: LibraryMessage | undefined }) {
  const { t } = useTranslation()
  if (!message) return <p className="library-message" role="status" />
  const { kind, key, values, more = [] } = message
  const lines = [{ key, values }, ...more].map((line) => t(line.key, line.values ?? {}))
  return (
    <p
      className={joinClasses('library-message rv-notice', `library-message--${kind}`)}
      role={kind === 'error' ? 'alert' : 'status'}
    >
      {lines.join(' ')}
    </p>
  )
}

/** "My pieces": everything the child has kept on this device. */
export default function LibraryPage() {
  const { t } = useTranslation()
  const { value: { pieces, canKeep } = {}, reload } = useFresh(loadLibrary)
  const [message, setMessage] = useState<LibraryMessage>()
  const twoTap = useTwoTap()
  const links = (
    <>
      <a className={buttonClass({ isQuiet: true, size: 'small' })} href="#ogretmen">
        {t('library.setsLink')}
      </a>
      <a className={buttonClass({ size: 'small' })} href="#editor">
        {t('library.toEditor')}
      </a>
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
      <OpenPieceCard twoTap={twoTap} tell={setMessage} onChange={reload} />
      <PendingClips onFailure={() => setMessage({ kind: 'error', key: 'library.korvo.failed' })} />
      {canKeep && pieces?.length === 0 && (
        <EmptyShelf>
          <p>{t('library.empty')}</p>
        </EmptyShelf>
      )}
      {pieces && pieces.length > 0 && (
        <ul className="library-shelf" aria-label={t('library.title')}>
          {pieces.map((summary) => (
            <PieceRow
              key={summary.id}
              summary={summary}
              twoTap={twoTap}
              tell={setMessage}
              onChange={reload}
            />
          ))}
        </ul>
      )}
      <MessageLine message={message} />
    </main>
  )
}
