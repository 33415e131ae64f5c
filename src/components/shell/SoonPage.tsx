import { useUiLanguage } from '../../i18n'

const texts = { tr: 'Bu ekran henüz yapılmadı.', en: 'This screen has not been built yet.' }

/** Stands where a screen will be. */
export default function SoonPage() {
  return (
    <main className="rv-page" data-testid="soon-page">
      <p className="rv-notice">{texts[useUiLanguage()]}</p>
    </main>
  )
}
