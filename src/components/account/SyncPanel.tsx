import { Button } from '@tuvo/ui'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { useCloudSync } from '../../cloud'
import { listLibraryPieces } from '../../library'
import { useKeptFocus } from '../../platform'
import { PieceConflicts } from '../shell/PieceConflicts'
import { useStored } from '../shell/useStored'

/** Whether the pieces are on the server, and what is to be decided about them. */
export function SyncPanel() {
  const { t } = useTranslation()
  const { sync, status, busy, runNow } = useCloudSync()
  const { value: pieces = [], reload } = useStored(listLibraryPieces)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a sent piece is in the library now
  useEffect(() => void reload(), [reload, sync.meta])
  useKeptFocus(busy)
  const waiting = sync.queue.length
  // "Synced" isn't enough: a piece saved since then isn't on the server yet, and one that was made
  // without an account was never sent.
  const isAllThere =
    waiting === 0 &&
    sync.conflicts.length === 0 &&
    pieces.length > 0 &&
    pieces.every(({ id }) => id in sync.meta)
  const shown = status === 'synced' && !isAllThere ? 'idle' : status
  return (
    <section className="g-form" aria-labelledby="sync-title">
      <h2 id="sync-title">{t('cloud.sync.title')}</h2>
      <PieceConflicts />
      <p role="status" data-testid="sync-status" data-status={shown}>
        {t(`cloud.sync.status.${shown}`)}{' '}
        {waiting > 0 && t('cloud.sync.pending', { count: waiting })}
      </p>
      <Button disabled={busy} onClick={runNow}>
        {t('cloud.sync.now')}
      </Button>
      <p className="g-hint">{t('cloud.offlineNote')}</p>
    </section>
  )
}
