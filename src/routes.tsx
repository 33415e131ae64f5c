import { packUrl } from '@tuvo/lessons/progress'
import { type ComponentType, useEffect, useState } from 'react'
import { parseRoute, type RouteName, weekFromHash } from './address'
import { PageLoading } from './components/shell/PageLoading'
import { keepPictures } from './components/shell/Zunu3D'
import WelcomePage from './components/welcome/WelcomePage'
import { draftReady } from './draft'
import { loadBundles } from './i18n'
import { currentHash, focusScreen } from './platform'

interface ScreenProps {
  seed: number | undefined
  /** The whole fragment, for screens that read more from it. */
  hash: string
}

type Screen = ComponentType<ScreenProps>

/**
 * The address "#yol" has two screens, which load by themselves: the map, and a week of the path.
 */
type ScreenName = RouteName | 'hafta'

/** Loads the week together with its pack, so that it opens with its cover at once. */
async function bringWeek(): Promise<{ default: Screen }> {
  const week = weekFromHash(currentHash()) ?? 1
  const pack = fetch(import.meta.env.BASE_URL + packUrl(week))
  pack.catch(() => {})
  const page = await import('./yol/YolPage')
  await page.takePack(week, pack)
  return page
}

/** Every screen but the welcome, which is there from the start. */
const onFirstUse: Record<Exclude<ScreenName, 'hos'>, () => Promise<{ default: Screen }>> = {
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
  yol: () => import('./yol/map/YolMap'),
  hafta: bringWeek,
  odevlerim: () => import('./yol/homework/HomeworkPage'),
  parcalar: () => import('./components/library/LibraryPage'),
}
const loaders = new Map(Object.entries(onFirstUse))

const loaded = new Map<string, Screen>([['hos', WelcomePage]])

/** The name of the screen that an address opens. */
export function screenOf(hash: string): string {
  const { route } = parseRoute(hash)
  return route === 'yol' && weekFromHash(hash) !== undefined ? 'hafta' : route
}

/** These screens needn't wait for the child's pieces: they show none, or only later. */
const opensWithoutPieces = ['menu', 'yol', 'hafta']

async function bringScreen(name: string): Promise<void> {
  const [module] = await Promise.all([
    loaders.get(name)?.(),
    // The menu reads only the base of the texts.
    name === 'menu' ? undefined : loadBundles(),
    opensWithoutPieces.includes(name) ? undefined : draftReady(),
  ])
  if (module) loaded.set(name, module.default)
}

const arriving = new Map<string, Promise<void>>()

/** Loads a screen with all that it shows, unless it is there already. */
export function loadScreen(name: string): Promise<void> {
  if (loaded.has(name)) return Promise.resolve()
  const arrival = arriving.get(name) ?? bringScreen(name).finally(() => arriving.delete(name))
  arriving.set(name, arrival)
  return arrival
}

/**
 * Loads all that a child may open, one thing after the other. Where the browser refuses the offline
 * cache, all screens then still open in a gap of the network.
 */
export async function loadEverything(): Promise<void> {
  keepPictures()
  for (const name of loaders.keys()) await loadScreen(name)
  const { loadLessons } = await import('./yol/loadLessons')
  await loadLessons()
}

/** Begins to load the screen that the address names, before the child's things are at hand. */
export function loadScreenEarly(hash: string): void {
  const name = screenOf(hash)
  if (hash && opensWithoutPieces.includes(name)) loadScreen(name).catch(() => {})
}

/**
 * A screen by its name; its module is loaded when it is first shown. This isn't React's `lazy`,
 * which would hold every new screen back for 300 ms.
 */
export function RoutedPage({ name, seed, hash }: ScreenProps & { name: string }) {
  const [isLoaded, setIsLoaded] = useState(loaded.has(name))
  const [failure, setFailure] = useState<unknown>()

  useEffect(() => {
    if (isLoaded) focusScreen()
    else loadScreen(name).then(() => setIsLoaded(true), setFailure)
  }, [isLoaded, name])

  if (failure) throw failure
  if (!isLoaded) return <PageLoading />
  const Screen = loaded.get(name)
  return Screen ? <Screen key={seed} seed={seed} hash={hash} /> : null
}
