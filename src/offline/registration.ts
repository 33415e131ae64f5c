export type OfflineState = 'preparing' | 'ready' | 'failed' | 'unsupported'

const TAKE_OVER_LIMIT_MS = 3000
/** The first screen gets the network and the processor for itself. */
const FIRST_SCREEN_MS = 1500
/** What has arrived already isn't fetched again. */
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
 * When another window has taken an update, this one's old modules are gone from the cache. It
 * stays as it is until the next change of screen.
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

/** Lets the worker fetch again what the browser has dropped of its files; answers whether all are there. */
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

/** A network that fails isn't always reported as gone. */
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
  // While the app is worked on, kept files would only be old ones.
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
