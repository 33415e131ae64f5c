/*
 * Shows a placeholder page: the ordinary header under the app's own title, the mascot and one
 * sentence.
 */
import { Stand } from '@tuvo/ui/drawing/zunu'
import { useTranslation } from 'react-i18next'
import { useUiLanguage } from '../../i18n'
import { PageNav } from './PageNav'
import { Zunu3D } from './Zunu3D'

/**
 * Indexed by the interface language, not looked up with `t`, so each language the app offers needs
 * an entry here.
 */
const texts = { tr: 'Bu ekran henüz yapılmadı.', en: 'This screen has not been built yet.' }

/** Stands where a screen will be. */
export default function SoonPage() {
  const { t } = useTranslation()
  return (
    <main className="rv-page" data-testid="soon-page">
      <PageNav title={t('app.title')} />
      <div className="rv-soon">
        <Stand>
          <Zunu3D size={150} mood="thinking" />
        </Stand>
        <p className="rv-notice">{texts[useUiLanguage()]}</p>
      </div>
    </main>
  )
}
