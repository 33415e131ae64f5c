/*
 * Holds the cards for language, note names and region. All three mark the `effective` value of the
 * preferences and hand a tap to the matching setter, so they keep no state of their own. The
 * naming card adds a preview, whose names come from `useNoteNamer`.
 */
import { NAMING_OPTIONS, REGIONS } from '@tuvo/theory'
import { Stone } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { SUPPORTED_LANGUAGES } from '../../i18n'
import { useNoteNamer } from '../../store/noteNamer'
import { usePrefs } from '../../store/prefs'
import { ChoiceCard } from './ChoiceCard'

/**
 * Each supported language needs a text of its own, such as `language.en`.
 */
export function LanguageCard() {
  const { t } = useTranslation()
  const { effective, setLanguage } = usePrefs()
  return (
    <ChoiceCard
      name="language"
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

/**
 * The tonic 60 and the next two steps of its major scale, 2 and 4 semitones above it.
 */
const previewPitches = [60, 62, 64]

/** The first three stones with the names in force. */
function NamingPreview() {
  const { t } = useTranslation()
  const nameOf = useNoteNamer()
  // The last argument has to stay equal to the first preview pitch, or the names no longer fit the
  // stones of degree 1 to 3. A pitch without a name becomes an empty text, so there are still
  // three stones.
  const names = previewPitches.map((pitch) => nameOf(pitch, 'major', 60) ?? '')
  // Screen readers get the names in one sentence. The stones are hidden from them, or each name
  // would be read twice.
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
  const { effective, setNaming } = usePrefs()
  return (
    <ChoiceCard
      name="naming"
      hint={t('settings.naming.hint')}
      className="is-tall"
      layout="list"
      values={NAMING_OPTIONS}
      labelOf={(naming) => t(`settings.naming.${naming}`)}
      value={effective.naming}
      onChoose={setNaming}
    >
      <NamingPreview />
    </ChoiceCard>
  )
}

export function RegionCard() {
  const { t } = useTranslation()
  const { effective, setRegion } = usePrefs()
  return (
    <ChoiceCard
      name="region"
      hint={t('settings.region.hint')}
      layout="list"
      values={REGIONS}
      labelOf={(region) => t(`settings.region.${region}`)}
      value={effective.region}
      onChoose={setRegion}
    />
  )
}
