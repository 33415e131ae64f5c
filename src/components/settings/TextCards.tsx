import { NAMING_OPTIONS, REGIONS } from '@tuvo/theory'
import { Stone } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { SUPPORTED_LANGUAGES } from '../../i18n'
import { useNoteNamer } from '../../store/noteNamer'
import { usePrefs } from '../../store/prefs'
import { ChoiceCard } from './ChoiceCard'

export function LanguageCard() {
  const { t } = useTranslation()
  const { effective, setLanguage } = usePrefs()
  return (
    <ChoiceCard
      name="language"
      hasHint={false}
      layout="list"
      values={SUPPORTED_LANGUAGES}
      labelOf={(language) => t(`language.${language}`)}
      value={effective.language}
      onChoose={setLanguage}
    >
      {effective.language === 'en' && (
        <p className="g-hint" data-testid="settings-en-proposal">
          {t('settings.language.proposalNote')}
        </p>
      )}
    </ChoiceCard>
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
  const { effective, setNaming } = usePrefs()
  return (
    <ChoiceCard
      name="naming"
      className="is-tall"
      layout="list"
      values={NAMING_OPTIONS}
      value={effective.naming}
      onChoose={setNaming}
    >
      <NamingPreview />
    </ChoiceCard>
  )
}

export function RegionCard() {
  const { effective, setRegion } = usePrefs()
  return (
    <ChoiceCard
      name="region"
      layout="list"
      values={REGIONS}
      value={effective.region}
      onChoose={setRegion}
    />
  )
}
