/*
 * Lays out the settings page as a short introduction above a sheet of cards. The cards get no
 * props: those with a choice read and write their stores themselves, so the page holds no state
 * and the order here is simply the order on screen. Two cards without a choice, for the licenses
 * and the quarter tones, are defined here as well.
 */
import { microtonalScales } from '@tuvo/theory'
import { ButtonLink } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { usePrefs } from '../../store/prefs'
import { PageNav } from '../shell/PageNav'
import { Zunu3D } from '../shell/Zunu3D'
import { InstallSection } from './InstallSection'
import { ThemeCard, WorldCard } from './LookCards'
import { ScreenInfoSection } from './ScreenInfoSection'
import { SettingsCard } from './SettingsCard'
import { LanguageCard, NamingCard, RegionCard } from './TextCards'
import './settings.css'

function LicensesCard() {
  const { t } = useTranslation()
  return (
    <SettingsCard title={t('settings.licenses.title')} hint={t('settings.licenses.hint')}>
      <ButtonLink href="#lisanslar" data-testid="settings-licenses-link">
        {t('settings.licenses.open')}
      </ButtonLink>
    </SettingsCard>
  )
}

/** Says why there are no quarter tones yet, for as long as none are offered. */
function MicrotoneCard() {
  const { t } = useTranslation()
  // Read from the store, so a new choice in RegionCard shows or hides this card at once.
  const region = usePrefs((state) => state.effective.region)
  // `edo24` splits the octave into 24 equal steps, which are quarter tones. One such scale for the
  // region is enough to hide the card; scales of other systems don't count.
  if (microtonalScales(region).some((scale) => scale.system === 'edo24')) return null
  return (
    <SettingsCard title={t('settings.microtone.title')}>
      <p className="g-hint" data-testid="settings-microtone-closed">
        {t('settings.microtone.closed')}
      </p>
    </SettingsCard>
  )
}

/**
 * WorldCard and MicrotoneCard can render nothing, so the sheet has to look right with seven, eight
 * or nine cards.
 */
export default function SettingsPage() {
  const { t } = useTranslation()
  return (
    <main className="rv-page" data-testid="settings-page">
      <PageNav title={t('settings.title')} sub={t('settings.sub')} />
      <div className="settings-lead">
        <Zunu3D size={84} mood="talking" />
        <p className="g-bubble">{t('settings.independent')}</p>
      </div>
      <div className="g-frame">
        <div className="settings-sheet" data-testid="settings-grid">
          <LanguageCard />
          <NamingCard />
          <RegionCard />
          <ThemeCard />
          <WorldCard />
          <InstallSection />
          <LicensesCard />
          <MicrotoneCard />
          <ScreenInfoSection />
        </div>
      </div>
    </main>
  )
}
