import { NAMING_OPTIONS, REGIONS } from '@tuvo/theory'
import { ChoiceGroup, Stone } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { SUPPORTED_LANGUAGES } from '../../i18n'
import { useNoteNamer } from '../../store/noteNamer'
import { usePrefs } from '../../store/prefs'
import { SettingsCard } from './SettingsCard'

export function LanguageCard() {
  const { t } = useTranslation()
  const language = usePrefs((state) => state.effective.language)
  const setLanguage = usePrefs((state) => state.setLanguage)
  return (
    <SettingsCard headingId="settings-language" title={t('settings.language.label')}>
      <ChoiceGroup
        labelledBy="settings-language"
        layout="list"
        choices={SUPPORTED_LANGUAGES.map((value) => ({
          value,
          label: t(`language.${value}`),
          testId: `settings-language-${value}`,
        }))}
        value={language}
        onChoose={setLanguage}
      />
      {language === 'en' && (
        <p className="g-hint" data-testid="settings-en-proposal">
          {t('settings.language.proposalNote')}
        </p>
      )}
    </SettingsCard>
  )
}

const previewPitches = [60, 62, 64]

/** The first three stones with the names in force. */
function NamingPreview() {
  const { t } = useTranslation()
  const nameOf = useNoteNamer()
  const names = previewPitches.map((pitch) => nameOf(pitch, 'major', 60) ?? '')
  return (
    <div className="settings-preview g-quiet">
      <p className="sr-only" data-testid="settings-naming-preview">
        {t('settings.naming.preview', { names: names.join(' ') })}
      </p>
      {names.map((name, index) => (
        <Stone key={index} degree={index + 1} plaka={false} aria-hidden>
          {name}
        </Stone>
      ))}
    </div>
  )
}

export function NamingCard() {
  const { t } = useTranslation()
  const naming = usePrefs((state) => state.effective.naming)
  const setNaming = usePrefs((state) => state.setNaming)
  return (
    <SettingsCard
      headingId="settings-naming"
      title={t('settings.naming.label')}
      hint={t('settings.naming.hint')}
      className="is-tall"
    >
      <ChoiceGroup
        labelledBy="settings-naming"
        layout="list"
        choices={NAMING_OPTIONS.map((value) => ({
          value,
          label: t(`settings.naming.${value}`),
          testId: `settings-naming-${value}`,
        }))}
        value={naming}
        onChoose={setNaming}
      />
      <NamingPreview />
    </SettingsCard>
  )
}

export function RegionCard() {
  const { t } = useTranslation()
  const region = usePrefs((state) => state.effective.region)
  const setRegion = usePrefs((state) => state.setRegion)
  return (
    <SettingsCard
      headingId="settings-region"
      title={t('settings.region.label')}
      hint={t('settings.region.hint')}
    >
      <ChoiceGroup
        labelledBy="settings-region"
        layout="list"
        choices={REGIONS.map((value) => ({
          value,
          label: t(`settings.region.${value}`),
          testId: `settings-region-${value}`,
        }))}
        value={region}
        onChoose={setRegion}
      />
    </SettingsCard>
  )
}
