import { create } from 'zustand'
import { mediaMatches, runsAsAppleApp } from '../platform'
import { type OfflineState, registerWorker, takeOver } from './registration'
import { reopenIfReplaced } from './replaced'

/** The browser's own offer to install the app. */
interface InstallEvent extends Event {
  prompt(): Promise<unknown>
}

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
    window.addEventListener('vite:preloadError', () => void reopenIfReplaced())
    window.addEventListener('beforeinstallprompt', (event) => {
      event.preventDefault()
      set({ installEvent: event as InstallEvent })
    })
    window.addEventListener('appinstalled', () => {
      set({ justInstalled: true, installEvent: undefined })
    })
    void registerWorker({
      onState: (offline) => set({ offline }),
      onWaiting: (waiting) => set({ waiting }),
    })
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

export function installViewFor(
  installEvent: InstallEvent | undefined,
  justInstalled: boolean,
): InstallView {
  const runsInstalled = runsAsAppleApp() || mediaMatches('(display-mode: standalone)')
  if (justInstalled || runsInstalled) return 'installed'
  if (installEvent) return 'prompt'
  // Safari on phones and tablets installs through its Share menu.
  return runsAsAppleApp() === undefined ? 'none' : 'ios-manual'
}
