import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { useAction } from '../../cloud'
import { startTuvoSignIn, TUVO_ERROR_KEY } from '../../cloud/tuvo'
import { safeSession } from '../../platform'

/** Opens the sign-in page of Tuvo accounts. If the last visit there failed, it says why. */
export function TuvoLoginButton() {
  const { t } = useTranslation()
  const { message, busy, run } = useAction()
  const reason = safeSession.read(TUVO_ERROR_KEY)
  const failure = reason === 'durum_uyusmuyor' ? reason : 'ic_hata'
  return (
    <div className="g-form">
      <Button disabled={busy} onClick={() => run(startTuvoSignIn)} data-testid="tuvo-sign-in">
        {t('cloud.tuvo.button')}
      </Button>
      <p className="g-hint">{t('cloud.tuvo.hint')}</p>
      {(message || reason) && (
        <p className="rv-notice" role="alert">
          {t(`cloud.tuvo.error.${failure}`)}
        </p>
      )}
    </div>
  )
}
