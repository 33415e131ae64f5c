import { create } from 'zustand'
import { mediaMatches } from '../platform'
import { isServedOffline, registerWorker, takeOver } from './registration'
import { reopenIfReplaced } from './replaced'

/** The browser's own offer to install the app. */
interface InstallEvent extends Event {
  prompt(): Promise<unknown>
}

export type OfflineState = 'preparing' | 'ready' | 'unsupported'
export type InstallView = 'prompt' | 'installed' | 'ios-manual' | 'none'

interface InstallState {
  offline: OfflineState
  installEvent: InstallEvent | undefined
  justInstalled: boolean
  /** A new version that has been downloaded and waits to take over. */
  waiting: ServiceWorker | undefined
  init(): void
  promptInstall(): Promise<void>
  /** Lets the new version take over and opens the app in it. */
  update(): void
}

export const useInstallStore = create<InstallState>()((set, get) => ({
  offline: 'preparing',
  installEvent: undefined,
  justInstalled: false,
  waiting: undefined,
  init() {
    if (isServedOffline()) set({ offline: 'ready' })
    window.addEventListener('vite:preloadError', () => void reopenIfReplaced())
    window.addEventListener('beforeinstallprompt', (event) => {
      event.preventDefault()
      set({ installEvent: event as InstallEvent })
    })
    window.addEventListener('appinstalled', () => {
      set({ justInstalled: true, installEvent: undefined })
    })
    void registerWorker((waiting) => set({ waiting })).then((offline) => set({ offline }))
  },
  async promptInstall() {
    const { installEvent } = get()
    // The browser takes each offer once only.
    set({ installEvent: undefined })
    await installEvent?.prompt()
  },
  update() {
    const { waiting } = get()
    if (waiting) takeOver(waiting)
  },
}))

/** Safari on phones and tablets: installing goes through its Share menu. */
function isAppleTouch(): boolean {
  return 'standalone' in navigator
}

function runsFromHomeScreen(): boolean {
  const isStandalone = (navigator as Navigator & { standalone?: boolean }).standalone === true
  return isStandalone || mediaMatches('(display-mode: standalone)')
}

export function installViewFor(
  installEvent: InstallEvent | undefined,
  justInstalled: boolean,
): InstallView {
  if (justInstalled || runsFromHomeScreen()) return 'installed'
  if (installEvent) return 'prompt'
  return isAppleTouch() ? 'ios-manual' : 'none'
}
