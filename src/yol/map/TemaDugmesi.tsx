/*
 * A button that flips the theme kept in the theme store and redraws from it.
 */
import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { IkonAy, IkonGunes } from '../../components/ikon'
import { useThemeStore } from '../../tema'

/** Flips between day and night. */
export function TemaDugmesi() {
  const { t } = useTranslation()
  const { tema, degistir } = useThemeStore()
  const isNight = tema === 'gece'
  // The icon shows what a tap brings, the sun at night, while aria-pressed tells the present
  // state.
  const Icon = isNight ? IkonGunes : IkonAy
  return (
    <Button
      isIcon
      size="small"
      className="map-theme"
      aria-label={t('settings.theme.toggle')}
      aria-pressed={isNight}
      onClick={degistir}
    >
      <Icon size="1.4em" />
    </Button>
  )
}
