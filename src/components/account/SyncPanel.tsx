import { Button } from '@tuvo/ui'
import { useCallback } from 'react'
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
  const { queue, conflicts, meta } = sync
  // "Synced" isn't enough, as a piece that was made without an account was never sent.
  const isEachSent = useCallback(async () => {
    const pieces = await listLibraryPieces()
    return pieces.length > 0 && pieces.every(({ id }) => id in meta)
  }, [meta])
  const { value: isAllThere = false } = useStored(isEachSent)
  useKeptFocus(busy)
  const waiting = queue.length
  const isSynced = isAllThere && waiting === 0 && conflicts.length === 0
  const shown = status === 'synced' && !isSynced ? 'idle' : status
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
