import type { OfflineState } from './install'

const TAKE_OVER_LIMIT_MS = 3000
/** The first screen gets the network and the processor for itself. */
const FIRST_SCREEN_MS = 1500

/** Tells of every new version that has been installed and waits. */
function watchForUpdates(
  registration: ServiceWorkerRegistration,
  onWaiting: (worker: ServiceWorker) => void,
): void {
  const report = () => {
    if (registration.waiting && navigator.serviceWorker.controller) onWaiting(registration.waiting)
  }
  report()
  registration.addEventListener('updatefound', () => {
    registration.installing?.addEventListener('statechange', report)
  })
}

/**
 * When another window has taken an update, this one's old modules are gone from the cache. It
 * stays as it is until the next change of screen.
 */
function reloadWhenOutdated(): void {
  let hadWorker = isServedOffline()
  navigator.serviceWorker.addEventListener('controllerchange', () => {
    if (hadWorker) window.addEventListener('hashchange', () => window.location.reload())
    hadWorker = true
  })
}

function firstScreenShown(): Promise<void> {
  const loaded = new Promise<void>((resolve) => {
    if (document.readyState === 'complete') resolve()
    else window.addEventListener('load', () => resolve(), { once: true })
  })
  return loaded.then(() => new Promise((resolve) => setTimeout(resolve, FIRST_SCREEN_MS)))
}

/** Whether this very page came from the offline cache. */
export function isServedOffline(): boolean {
  return Boolean(navigator.serviceWorker?.controller)
}

/** Starts filling the offline cache, and answers when it is known whether the app works from it. */
export async function registerWorker(
  onWaiting: (worker: ServiceWorker) => void,
): Promise<OfflineState> {
  if (!import.meta.env.PROD || !('serviceWorker' in navigator)) return 'unsupported'
  try {
    reloadWhenOutdated()
    await firstScreenShown()
    const registration = await navigator.serviceWorker.register('/worker.js')
    watchForUpdates(registration, onWaiting)
    await navigator.serviceWorker.ready
    return 'ready'
  } catch {
    return 'unsupported'
  }
}

/** Reloads once the new version is in charge; after a short while in any case. */
export function takeOver(waiting: ServiceWorker): void {
  const reload = () => window.location.reload()
  const isTakenElsewhere = waiting.state !== 'installed'
  if (isTakenElsewhere) {
    reload()
    return
  }
  navigator.serviceWorker.addEventListener('controllerchange', reload)
  window.setTimeout(reload, TAKE_OVER_LIMIT_MS)
  waiting.postMessage({ type: 'SKIP_WAITING' })
}
