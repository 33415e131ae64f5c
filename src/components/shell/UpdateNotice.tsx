/*
 * Shows a button that runs the install store's `update` while that store has something waiting,
 * and nothing otherwise. The two variants differ in their class and in the note, which only the
 * card has.
 */
import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { useInstallStore } from '../../offline'

interface UpdateNoticeProps {
  testId: string
  variant: 'bar' | 'card'
}

/** Offers a new version of the app once it has been downloaded. */
export function UpdateNotice({ testId, variant }: UpdateNoticeProps) {
  const { t } = useTranslation()
  // Selects a boolean, as the notice needs to know whether something waits, not what.
  const isWaiting = useInstallStore((state) => state.waiting !== undefined)
  const update = useInstallStore((state) => state.update)
  if (!isWaiting) return null
  return (
    <div className={`rv-update rv-update--${variant}`} data-testid={testId} role="status">
      {variant === 'card' && <p>{t('settings.install.update.note')}</p>}
      <Button size="small" onClick={update}>
        {t('settings.install.update.button')}
      </Button>
    </div>
  )
}
