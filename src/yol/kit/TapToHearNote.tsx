import { useTranslation } from 'react-i18next'

export function TapToHearNote() {
  const { t } = useTranslation()
  return (
    <p className="rv-yol-note tap-note" data-testid="yol-tap-note">
      {t('yol.tapToHear')}
    </p>
  )
}
