import { type ComponentType, lazy } from 'react'
import { parseRoute, type Route } from './parseRoute'

interface ScreenProps {
  seed: number | undefined
  /** The whole fragment, for screens that read more from it. */
  hash: string
}

type Screen = ComponentType<ScreenProps>

const soon = () => import('./components/shell/SoonPage')

const onFirstUse = new Map<string, () => Promise<{ default: Screen }>>([
  ['ses-test', () => import('./components/audio-test/AudioTestPage')],
  ['menu', () => import('./components/menu/MenuPage')],
  ['hos', () => import('./components/welcome/WelcomePage')],
  ['ayarlar', () => import('./components/settings/SettingsPage')],
  ['lisanslar', () => import('./components/licenses/LicensesPage')],
  ['oyun', soon],
  ['dikte', soon],
  ['duet', soon],
  ['defter', soon],
  ['giris', soon],
  ['veli', soon],
  ['ogretmen', soon],
  ['ders', soon],
  ['yol', soon],
  ['odevlerim', soon],
  ['parcalar', soon],
  ['editor', soon],
])

const screens = new Map<string, Screen>(
  Array.from(onFirstUse, ([route, load]) => [route, lazy(load)]),
)

/** Starts loading the screen of an address, so that it is there when it is first shown. */
export function preloadScreen(hash: string): void {
  onFirstUse
    .get(parseRoute(hash).route)?.()
    .catch(() => {})
}

/** The screen of a route. Another seed starts a game afresh. */
export function RoutedPage({ route, seed, hash }: Route & ScreenProps) {
  const Screen = screens.get(route)
  return Screen ? <Screen key={seed} seed={seed} hash={hash} /> : null
}
