import { type ComponentType, lazy } from 'react'
import SoonPage from './components/shell/SoonPage'
import { parseRoute, type Route } from './parseRoute'

interface ScreenProps {
  seed: number | undefined
  /** The whole fragment, for screens that read more from it. */
  hash: string
}

type Screen = ComponentType<ScreenProps>

const onFirstUse = new Map<string, () => Promise<{ default: Screen }>>([
  ['ses-test', () => import('./components/audio-test/AudioTestPage')],
  ['menu', () => import('./components/menu/MenuPage')],
  ['hos', () => import('./components/welcome/WelcomePage')],
  ['ayarlar', () => import('./components/settings/SettingsPage')],
  ['lisanslar', () => import('./components/licenses/LicensesPage')],
])

const screens = new Map<string, Screen>([
  ...Array.from(onFirstUse, ([route, load]): [string, Screen] => [route, lazy(load)]),
  ['oyun', SoonPage],
  ['dikte', SoonPage],
  ['duet', SoonPage],
  ['defter', SoonPage],
  ['giris', SoonPage],
  ['veli', SoonPage],
  ['ogretmen', SoonPage],
  ['ders', SoonPage],
  ['yol', SoonPage],
  ['odevlerim', SoonPage],
  ['parcalar', SoonPage],
  ['editor', SoonPage],
])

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
