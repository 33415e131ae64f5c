export type OfflineState = 'preparing' | 'ready' | 'failed' | 'unsupported'

const TAKE_OVER_LIMIT_MS = 3000
/** The first screen gets the network and the processor for itself. */
const FIRST_SCREEN_MS = 1500
/** A new try is cheap: it fetches only the files that are still missing. */
const NEXT_TRY_MS = 60_000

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
 * After an update in another window, the cache no longer has the files of the version this window
 * runs. So the window reloads, but only at the next change of screen, to interrupt nobody.
 */
function reloadWhenOutdated(): void {
  let hadWorker = isServedOffline()
  navigator.serviceWorker?.addEventListener('controllerchange', () => {
    if (hadWorker) window.addEventListener('hashchange', () => window.location.reload())
    hadWorker = true
  })
}

export function firstScreenShown(): Promise<void> {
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

/**
 * Browsers delete cached files when space is short. The worker fetches those again; the answer says
 * whether all files are there.
 */
function completeFiles(worker: ServiceWorker): Promise<boolean> {
  const { port1, port2 } = new MessageChannel()
  const answer = new Promise<boolean>((resolve) => {
    port1.onmessage = ({ data }) => resolve(data === true)
  })
  worker.postMessage({ type: 'COMPLETE_FILES' }, [port2])
  return answer
}

/** Whether the worker has filled its cache, now or on an earlier visit. */
function isInstalled({ active, waiting, installing }: ServiceWorkerRegistration): Promise<boolean> {
  const worker = installing ?? waiting
  if (active || !worker) return Promise.resolve(Boolean(active))
  return new Promise((resolve) => {
    worker.addEventListener('statechange', () => {
      if (worker.state === 'activated') resolve(true)
      if (worker.state === 'redundant') resolve(false)
    })
  })
}

async function fillCache({ onWaiting }: WorkerNews): Promise<OfflineState> {
  if (!('serviceWorker' in navigator)) return 'unsupported'
  try {
    const registration = await navigator.serviceWorker.register('/worker.js')
    watchForUpdates(registration, onWaiting)
    const isKept = (await isInstalled(registration)) && (await completeFiles(registration.active!))
    return isKept ? 'ready' : 'failed'
  } catch (error) {
    const isForbidden = error instanceof DOMException && error.name === 'SecurityError'
    return isForbidden ? 'unsupported' : 'failed'
  }
}

/** Also ends after a while, as browsers don't report every failure of the network. */
function networkReturns(): Promise<void> {
  return new Promise((resolve) => {
    window.addEventListener('online', () => resolve(), { once: true })
    setTimeout(resolve, NEXT_TRY_MS)
  })
}

interface WorkerNews {
  onState: (offline: OfflineState) => void
  onWaiting: (worker: ServiceWorker) => void
}

/** Fills the offline cache, as often as it takes, and tells whether the app works from it. */
export async function registerWorker(news: WorkerNews): Promise<void> {
  // In development, a cache would only serve outdated files.
  if (!import.meta.env.PROD) return
  reloadWhenOutdated()
  const keeper = navigator.serviceWorker?.controller
  if (keeper) void completeFiles(keeper).then((isKept) => isKept && news.onState('ready'))
  await firstScreenShown()
  let offline = await fillCache(news)
  while (offline === 'failed') {
    news.onState(offline)
    await networkReturns()
    offline = await fillCache(news)
  }
  news.onState(offline)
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
