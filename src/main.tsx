import '@tuvo/ui/styles.css'
import './components/shell/shell.css'
import { applyDegreeColorVars } from '@tuvo/theory'
import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'
import { App } from './App'
import { startHashFor } from './address'
import { importHandoffFromQuery, receiveBridgeHandoff } from './arrivals'
import { offerTranslation } from './browserTranslation'
import { isTuvoReturn, startCloud } from './cloud'
import { ScreenFailure } from './components/shell/ScreenBoundary'
import { draftReady } from './draft'
import { followOtherWindows, openKept } from './drawer'
import { initI18n, preloadLanguages, preloadTexts, uiLanguage } from './i18n'
import { firstScreenShown, isServedOffline, reloadIfServed, useInstallStore } from './offline'
import {
  actOnceOnDoubleTaps,
  afterNextPicture,
  currentHash,
  installTapClickFix,
  keepFocusedFieldVisible,
  replaceHash,
  trackViewportHeight,
} from './platform'
import { loadEverything, loadScreen, loadScreenEarly, screenOf } from './routes'
import { markSplashSeen, shouldShowSplash } from './splash'
import { loadPrefs } from './store/prefs'
import { useYolProgress } from './store/yolProgress'
import { watchTema } from './tema'

/** After this time the page shows that its first screen is loading, instead of staying empty. */
const SCREEN_WAIT_MS = 600

async function startTexts(): Promise<void> {
  // Most children read in their browser's language: its texts needn't wait for the preferences.
  preloadTexts(uiLanguage(navigator.language))
  const { language } = await loadPrefs()
  await initI18n(language, 'base')
}

/** An empty address opens the welcome screen once a session, then the path where it goes on. */
function firstHash(): string {
  if (currentHash()) return currentHash()
  return shouldShowSplash() ? '#hos' : startHashFor(useYolProgress.getState().progress)
}

/** Music from Korvo may lead the first screen to the library. */
async function startScreen(): Promise<void> {
  loadScreenEarly(currentHash())
  await openKept()
  await importHandoffFromQuery().catch((error) => console.warn('Köprü kaydı okunamadı:', error))
  const wait = new Promise((resolve) => setTimeout(resolve, SCREEN_WAIT_MS))
  // A screen that fails to load shows the failure itself.
  await Promise.race([loadScreen(screenOf(firstHash())).catch(() => {}), wait])
}

/** Without an offline cache, loads now what would be missing when the network has gone. */
function loadWhatIsNotKept(): void {
  const { offline } = useInstallStore.getState()
  if (offline !== 'ready') preloadLanguages()
  if (offline === 'unsupported' || offline === 'failed') loadEverything().catch(() => {})
}

async function start(root: Root): Promise<void> {
  // First, because the look of the page depends on the address.
  if (isTuvoReturn()) replaceHash('#giris')
  offerTranslation()
  applyDegreeColorVars()
  trackViewportHeight()
  keepFocusedFieldVisible()
  installTapClickFix()
  actOnceOnDoubleTaps()
  watchTema()
  useInstallStore.getState().init()
  // Before anything of a child is read, as the next one may sign in in another window at any moment.
  followOtherWindows()

  receiveBridgeHandoff().catch((error) => console.warn('Köprü mesajı alınamadı:', error))

  await Promise.all([startTexts(), startScreen()])

  void startCloud()
  const hash = firstHash()
  if (shouldShowSplash()) markSplashSeen()
  replaceHash(hash)
  const { classList } = document.documentElement
  classList.toggle('is-first-picture', !isServedOffline())
  // All at once, so that nothing meant for after the first picture begins while it is being drawn.
  flushSync(() => root.render(<App />))
  await afterNextPicture()
  classList.remove('is-first-picture')
  void draftReady()
  await firstScreenShown()
  loadWhatIsNotKept()
  useInstallStore.subscribe(loadWhatIsNotKept)
}

const place = document.getElementById('root')
if (!place) throw new Error('#root bulunamadı')
const root = createRoot(place)
start(root).catch((error) => {
  console.error('Uygulama açılamadı:', error)
  root.render(<ScreenFailure onLeave={reloadIfServed} />)
})
