import { type ComponentType, useEffect, useState } from 'react'
import type { Route, RouteName } from './address'
import { PageLoading } from './components/shell/PageLoading'
import WelcomePage from './components/welcome/WelcomePage'
import { draftReady } from './draft'
import { loadBundles } from './i18n'
import { focusScreen } from './platform'

interface ScreenProps {
  seed: number | undefined
  /** The whole fragment, for screens that read more from it. */
  hash: string
}

type Screen = ComponentType<ScreenProps>

/** Every screen but the welcome, which is there from the start. */
const onFirstUse: Record<Exclude<RouteName, 'hos'>, () => Promise<{ default: Screen }>> = {
  editor: () => import('./components/editor/EditorPage'),
  'ses-test': () => import('./components/audio-test/AudioTestPage'),
  menu: () => import('./components/menu/MenuPage'),
  ayarlar: () => import('./components/settings/SettingsPage'),
  lisanslar: () => import('./components/licenses/LicensesPage'),
  oyun: () => import('./components/games/home-return/HomeReturnPage'),
  dikte: () => import('./components/games/dictation/DictationPage'),
  duet: () => import('./components/games/duet/DuetPage'),
  defter: () => import('./components/library/NotebookPage'),
  giris: () => import('./components/account/SignInPage'),
  veli: () => import('./components/parents/ParentPage'),
  ogretmen: () => import('./components/teacher/TeacherPage'),
  ders: () => import('./components/live/LessonPage'),
  yol: () => import('./yol/YolPage'),
  odevlerim: () => import('./yol/homework/HomeworkPage'),
  parcalar: () => import('./components/library/LibraryPage'),
}
const loaders = new Map(Object.entries(onFirstUse))

const loaded = new Map<string, Screen>([['hos', WelcomePage]])

/** Loads the screen of a route with all that it shows, unless it is there already. */
export async function loadScreen(route: string): Promise<void> {
  if (loaded.has(route)) return
  // The menu shows no pieces and reads only the base of the texts, so that it opens at once.
  const [module] = await Promise.all([
    loaders.get(route)?.(),
    ...(route === 'menu' ? [] : [loadBundles(), draftReady()]),
  ])
  if (module) loaded.set(route, module.default)
}

/**
 * The screen of a route; its module is loaded when it is first shown. React's own lazy components
 * would hold every new screen back for 300 ms, so that notices don't flicker.
 */
export function RoutedPage({ route, seed, hash }: Route & ScreenProps) {
  const [isLoaded, setIsLoaded] = useState(loaded.has(route))
  const [failure, setFailure] = useState<unknown>()

  useEffect(() => {
    if (isLoaded) focusScreen()
    else loadScreen(route).then(() => setIsLoaded(true), setFailure)
  }, [isLoaded, route])

  if (failure) throw failure
  if (!isLoaded) return <PageLoading />
  const Screen = loaded.get(route)
  return Screen ? <Screen key={seed} seed={seed} hash={hash} /> : null
}
