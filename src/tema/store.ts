import { create } from 'zustand'
import { currentHash, mediaMatches, safeStorage, subscribeHash, subscribeMedia } from '../platform'
import { applyTema } from './apply'
import { parseChoice, resolveTema, routeKindOf, type Theme, type ThemeChoice } from './rules'

export const TEMA_KEY = 'ravelo.tema'
const SYSTEM_DARK = '(prefers-color-scheme: dark)'

interface ThemeState {
  tercih: ThemeChoice
  tema: Theme
  setTercih(choice: ThemeChoice): void
  /** Flips between day and night. */
  degistir(): void
}

export const useThemeStore = create<ThemeState>()((_, get) => ({
  tercih: 'sistem',
  tema: 'gunduz',
  setTercih(choice) {
    safeStorage.write(TEMA_KEY, choice)
    show(choice)
  },
  degistir() {
    get().setTercih(get().tema === 'gece' ? 'gunduz' : 'gece')
  },
}))

function show(tercih: ThemeChoice): void {
  const tema = resolveTema(tercih, mediaMatches(SYSTEM_DARK))
  useThemeStore.setState({ tercih, tema })
  applyTema(tema, routeKindOf(currentHash()))
}

/** Keeps the look in step with the system, the route and the other windows. */
export function watchTema(): () => void {
  const showStored = () => show(parseChoice(safeStorage.read(TEMA_KEY)))
  const showAgain = () => show(useThemeStore.getState().tercih)
  const onStorage = (event: StorageEvent) => {
    if (event.key === TEMA_KEY) showStored()
  }
  showStored()
  const stopSystem = subscribeMedia(SYSTEM_DARK, showAgain)
  const stopRoute = subscribeHash(showAgain)
  window.addEventListener('storage', onStorage)
  return () => {
    stopSystem()
    stopRoute()
    window.removeEventListener('storage', onStorage)
  }
}
