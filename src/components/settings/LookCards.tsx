import { ChoiceGroup } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { THEME_CHOICES, type ThemeChoice, useThemeStore } from '../../tema'
import { setWorldPref, useWorldMode } from '../../yol/dunya/worldMode'
import { SettingsCard } from './SettingsCard'
import { ThemePicture } from './ThemePicture'

const themeTestIds: Record<ThemeChoice, string> = {
  sistem: 'system',
  gunduz: 'light',
  gece: 'dark',
}

export function ThemeCard() {
  const { t } = useTranslation()
  const choice = useThemeStore((state) => state.tercih)
  const setChoice = useThemeStore((state) => state.setTercih)
  return (
    <SettingsCard
      headingId="settings-theme"
      title={t('settings.theme.label')}
      hint={t('settings.theme.hint')}
    >
      <ChoiceGroup
        labelledBy="settings-theme"
        className="settings-windows"
        choices={THEME_CHOICES.map((value) => ({
          value,
          label: (
            <>
              <ThemePicture choice={value} />
              {t(`settings.theme.${value}`)}
            </>
          ),
          testId: `settings-theme-${themeTestIds[value]}`,
        }))}
        value={choice}
        onChoose={setChoice}
      />
    </SettingsCard>
  )
}

const worldChoices = ['on', 'off'] as const

export function WorldCard() {
  const { t } = useTranslation()
  const { supported, pref, slow } = useWorldMode()
  if (!supported) return null
  const isFoundSlow = pref === 'auto' && slow
  return (
    <SettingsCard
      headingId="settings-world"
      title={t('settings.world3d.label')}
      hint={t('settings.world3d.hint')}
    >
      <ChoiceGroup
        labelledBy="settings-world"
        choices={worldChoices.map((value) => ({
          value,
          label: t(`settings.world3d.${value}`),
          testId: `settings-world3d-${value}`,
        }))}
        value={pref === 'off' || isFoundSlow ? 'off' : 'on'}
        onChoose={(value) => setWorldPref(value === 'on')}
      />
      {isFoundSlow && (
        <p className="g-hint" data-testid="settings-world3d-slow">
          {t('settings.world3d.slow')}
        </p>
      )}
    </SettingsCard>
  )
}
