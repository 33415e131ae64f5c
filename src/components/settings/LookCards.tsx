/*
 * Holds the cards for the theme and for the 3D world. Each is a ChoiceCard bound to a store: the
 * store's state decides which block is marked, and a tap is written back to the store.
 */
import { useTranslation } from 'react-i18next'
import { setWorldPref, useWorldMode } from '../../store/worldMode'
import { THEME_CHOICES, type ThemeChoice, useThemeStore } from '../../tema'
import { ChoiceCard } from './ChoiceCard'
import { ThemePicture } from './ThemePicture'

/**
 * Test ids use English words, so `gece` ends up as `settings-theme-dark`. The Record type makes a
 * theme without an entry a compile error.
 */
const themeTestIds: Record<ThemeChoice, string> = {
  sistem: 'system',
  gunduz: 'light',
  gece: 'dark',
}

export function ThemeCard() {
  const { t } = useTranslation()
  const { tercih, setTercih } = useThemeStore()
  return (
    <ChoiceCard
      name="theme"
      hint={t('settings.theme.hint')}
      groupClassName="settings-windows"
      values={THEME_CHOICES}
      labelOf={(choice) => (
        <>
          <ThemePicture choice={choice} />
          {t(`settings.theme.${choice}`)}
        </>
      )}
      testIdOf={(choice) => themeTestIds[choice]}
      value={tercih}
      onChoose={setTercih}
    />
  )
}

export function WorldCard() {
  const { t } = useTranslation()
  const { supported, pref, slow } = useWorldMode()
  if (!supported) return null
  // `slow` counts only while the preference is `auto`. The card then shows "off" and says why,
  // whereas a preference set by hand outweighs it.
  const isFoundSlow = pref === 'auto' && slow
  return (
    <ChoiceCard
      name="world3d"
      hint={t('settings.world3d.hint')}
      values={['on', 'off']}
      labelOf={(choice) => t(`settings.world3d.${choice}`)}
      value={pref === 'off' || isFoundSlow ? 'off' : 'on'}
      onChoose={(choice) => setWorldPref(choice === 'on')}
    >
      {isFoundSlow && (
        <p className="g-hint" data-testid="settings-world3d-slow">
          {t('settings.world3d.slow')}
        </p>
      )}
    </ChoiceCard>
  )
}
