/*
 * Shows a translated loading line that screen readers announce without interrupting.
 */
import { useTranslation } from 'react-i18next'

export function PageLoading() {
  const { t } = useTranslation()
  return (
    <p className="rv-notice rv-loading" data-testid="page-loading" role="status" aria-live="polite">
      {t('app.loading')}
    </p>
  )
}
