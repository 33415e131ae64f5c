import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { useCloudSync } from '../../cloud'
import { useKeptFocus } from '../../platform'
import { PieceConflicts } from '../shell/PieceConflicts'

/** Whether the pieces are on the server, and what is to be decided about them. */
export function SyncPanel() {
  const { t } = useTranslation()
  const { sync, status, busy, runNow } = useCloudSync()
  useKeptFocus(busy)
  const waiting = sync.queue.length
  // What was saved since the last answer isn't there yet.
  const isAllThere = waiting === 0 && sync.conflicts.length === 0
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
