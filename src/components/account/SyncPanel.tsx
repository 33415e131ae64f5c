import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { useCloudSync } from '../../cloud'

/** Two versions of a piece: one sentence, two buttons. */
function ConflictNotice({ pieceId, title }: { pieceId: string; title: string }) {
  const { t } = useTranslation()
  const { resolveKeepMine, resolveTakeTheirs } = useCloudSync()
  return (
    <div className="rv-notice sync-conflict" role="alert">
      <h3>{t('cloud.sync.conflictTitle')}</h3>
      <p>{t('cloud.sync.conflictText', { title })}</p>
      <div className="g-form-actions">
        <Button onClick={() => resolveKeepMine(pieceId)}>{t('cloud.sync.keepMine')}</Button>
        <Button onClick={() => resolveTakeTheirs(pieceId)}>{t('cloud.sync.takeTheirs')}</Button>
      </div>
    </div>
  )
}

/** Whether the pieces are on the server, and what is to be decided about them. */
export function SyncPanel() {
  const { t } = useTranslation()
  const { sync, status, busy, runNow } = useCloudSync()
  const waiting = sync.queue.length
  return (
    <section className="g-form" aria-labelledby="sync-title">
      <h2 id="sync-title">{t('cloud.sync.title')}</h2>
      {sync.conflicts.map(({ pieceId, title }) => (
        <ConflictNotice key={pieceId} pieceId={pieceId} title={title} />
      ))}
      <p role="status" data-testid="sync-status" data-status={status}>
        {t(`cloud.sync.status.${status}`)}{' '}
        {waiting > 0 && t('cloud.sync.pending', { count: waiting })}
      </p>
      <Button disabled={busy} onClick={runNow}>
        {t('cloud.sync.now')}
      </Button>
      <p className="g-hint">{t('cloud.offlineNote')}</p>
    </section>
  )
}
