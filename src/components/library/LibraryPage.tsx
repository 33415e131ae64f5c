import type { PieceSummary } from '@tuvo/kiremo'
import { buttonClass, joinClasses } from '@tuvo/ui'
import { useCallback, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { isDatabaseAvailable } from '../../db'
import { listLibraryPieces } from '../../library'
import { useTwoTap } from '../../platform'
import { PendingClips } from '../handoff/PendingClips'
import { PageNav } from '../menu/PageNav'
import type { LibraryMessage } from './messages'
import { OpenPieceCard } from './OpenPieceCard'
import { PieceRow } from './PieceRow'
import './piece-bar.css'
import './library.css'

/** The saved pieces; nothing until they were read. */
function useLibraryList() {
  const [list, setList] = useState<PieceSummary[]>()
  const isShown = useRef(true)
  const reload = useCallback(async () => {
    const pieces = await listLibraryPieces()
    if (isShown.current) setList(pieces)
  }, [])
  useEffect(() => {
    isShown.current = true
    void reload()
    return () => {
      isShown.current = false
    }
  }, [reload])
  return { list, reload }
}

function MessageLine({ message }: { message: LibraryMessage | undefined }) {
  const { t } = useTranslation()
  if (!message) return <p className="library-message" role="status" />
  const { kind, key, values, more = [] } = message
  const lines = [{ key, values }, ...more].map((line) => t(line.key, line.values ?? {}))
  return (
    <p
      className={joinClasses(
        'library-message rv-notice',
        kind === 'ok' ? 'rv-notice--ok' : 'rv-notice--retry',
      )}
      role={kind === 'error' ? 'alert' : 'status'}
    >
      {lines.join(' ')}
    </p>
  )
}

/** "My pieces": everything the child has kept on this device. */
export default function LibraryPage() {
  const { t } = useTranslation()
  const { list, reload } = useLibraryList()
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
      {!isDatabaseAvailable() && (
        <p className="rv-notice rv-notice--retry" role="alert">
          {t('library.unavailable')}
        </p>
      )}
      <OpenPieceCard twoTap={twoTap} tell={setMessage} onChange={reload} />
      <MessageLine message={message} />
      <PendingClips onFailure={() => setMessage({ kind: 'error', key: 'library.korvo.failed' })} />
      {list?.length === 0 && <p className="library-empty">{t('library.empty')}</p>}
      {list && list.length > 0 && (
        <ul className="library-shelf" aria-label={t('library.title')}>
          {list.map((summary) => (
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
    </main>
  )
}
