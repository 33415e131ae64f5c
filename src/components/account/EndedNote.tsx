import { useTranslation } from 'react-i18next'
import { useCloudSync } from '../../cloud'

/** Above the ways to sign in: why a child that was signed in has to do it again. */
export function EndedNote() {
  const { t } = useTranslation()
  const hasEnded = useCloudSync((state) => state.hasEnded)
  return hasEnded && <p className="rv-notice">{t('cloud.sessionEnded')}</p>
}
