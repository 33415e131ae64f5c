/*
 * Draws one alert for each entry in the sync state's list of conflicts, with a button for either
 * version. A choice passes the piece's id to the matching resolver. No state here hides an alert:
 * it goes when its piece is no longer in that list.
 */
import { Button } from '@tuvo/ui'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { useAction, useCloudSync } from '../../cloud'
import { focusScreen } from '../../platform'

interface ConflictProps {
  pieceId: string
  title: string
  onSettled: (() => void) | undefined
}

function Conflict({ pieceId, title, onSettled }: ConflictProps) {
  const { t } = useTranslation()
  const { resolveKeepMine, resolveTakeTheirs } = useCloudSync()
  const { message, run } = useAction()
  // The button that had the focus goes with the notice.
  useEffect(() => focusScreen, [])
  // Both buttons share this path. `onSettled` waits for the chosen resolver and is skipped if that
  // rejects, so the caller never hears of a choice that failed.
  const settle = (choose: (pieceId: string) => Promise<void>) =>
    run(async () => {
      await choose(pieceId)
      onSettled?.()
    })
  return (
    <div className="rv-notice piece-conflict" role="alert">
      <strong>{t('cloud.sync.conflictTitle')}</strong>
      <p>{t('cloud.sync.conflictText', { title })}</p>
      <div className="g-form-actions">
        <Button onClick={() => settle(resolveKeepMine)}>{t('cloud.sync.keepMine')}</Button>
        <Button onClick={() => settle(resolveTakeTheirs)}>{t('cloud.sync.takeTheirs')}</Button>
      </div>
      {message && <p>{t(message.key, message.values)}</p>}
    </div>
  )
}

/** Pieces that were changed on two devices: the child says which version stays. */
export function PieceConflicts({ onSettled }: { onSettled?: () => void }) {
  const conflicts = useCloudSync(({ sync }) => sync.conflicts)
  return conflicts.map(({ pieceId, title }) => (
    <Conflict key={pieceId} pieceId={pieceId} title={title} onSettled={onSettled} />
  ))
}
