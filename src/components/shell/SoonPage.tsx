import { useTranslation } from 'react-i18next'
import { useUiLanguage } from '../../i18n'
import { PageNav } from '../menu/PageNav'

const texts = { tr: 'Bu ekran henüz yapılmadı.', en: 'This screen has not been built yet.' }

/** Stands where a screen will be. */
export default function SoonPage() {
  const { t } = useTranslation()
  return (
    <main className="rv-page" data-testid="soon-page">
      <PageNav title={t('app.title')} />
      <p className="rv-notice">{texts[useUiLanguage()]}</p>
    </main>
  )
}
