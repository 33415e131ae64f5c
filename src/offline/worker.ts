// The cache worker: after the first visit the app opens and works without a network.
import { ExpirationPlugin } from 'workbox-expiration'
import {
  cleanupOutdatedCaches,
  createHandlerBoundToURL,
  getCacheKeyForURL,
  PrecacheController,
  type PrecacheEntry,
  precacheAndRoute,
} from 'workbox-precaching'
import { createPartialResponse } from 'workbox-range-requests'
import { NavigationRoute, registerRoute } from 'workbox-routing'
import { CacheFirst } from 'workbox-strategies'
import { MEDIA_CACHE } from './mediaCache'

interface WorkerScope {
  __WB_MANIFEST: PrecacheEntry[]
  location: Location
  clients: { claim(): Promise<void> }
  skipWaiting(): Promise<void>
  addEventListener(
    type: 'activate' | 'message',
    listener: (event: {
      data?: { type?: string }
      ports?: readonly MessagePort[]
      waitUntil(work: Promise<unknown>): void
    }) => void,
  ): void
}
declare const self: WorkerScope

const SIXTY_DAYS = 60 * 24 * 60 * 60

self.addEventListener('message', (event) => {
  if (event.data?.type === 'SKIP_WAITING') event.waitUntil(self.skipWaiting())
  if (event.data?.type === 'COMPLETE_FILES')
    event.waitUntil(
      completeFilesOnce().then((isComplete) => event.ports?.[0]?.postMessage(isComplete)),
    )
})
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()))

const isMedia = (address: string) => /\.mp[34]$/i.test(address)
const files = self.__WB_MANIFEST

const keptFiles = files.filter(({ url }) => !isMedia(url))

cleanupOutdatedCaches()
precacheAndRoute(keptFiles)

/**
 * Fetches the files again that the browser has deleted from the cache. Answers whether all are
 * there.
 */
async function completeFiles(): Promise<boolean> {
  const cache = await caches.open(new PrecacheController().strategy.cacheName)
  const there = new Set((await cache.keys()).map(({ url }) => url))
  const dropped = keptFiles.filter(({ url }) => !there.has(getCacheKeyForURL(url)!))
  // Files without a revision come first: their names change with each version. If the server has a
  // newer version, they are missing there, and this stops before it mixes in files of that version.
  dropped.sort((a, b) => Number(Boolean(a.revision)) - Number(Boolean(b.revision)))
  for (const { url } of dropped) {
    const response = await fetch(url, { cache: 'no-cache' })
    if (!response.ok) return false
    await cache.put(getCacheKeyForURL(url)!, response)
  }
  return true
}
let completing: Promise<boolean> | undefined

/** Several windows may ask while the files are on their way. */
function completeFilesOnce(): Promise<boolean> {
  completing ??= completeFiles()
    .catch(() => false)
    .finally(() => {
      completing = undefined
    })
  return completing
}

// The backend answers these itself, when people sign in at its own pages.
const backend = [/^\/(auth|functions|realtime|rest)\/v1\//, /^\/tuvo([/?]|$)/]
const page = createHandlerBoundToURL('/index.html')
registerRoute(new NavigationRoute(page, { denylist: backend }))

// Some hosts answer with the app's page where a file is missing. If that page were kept as the
// narration, the narration would stay silent.
function isWholeMedia(response: Response): boolean {
  const type = response.headers.get('content-type') ?? ''
  return response.status === 200 && /^(audio|video)\//.test(type)
}

const mediaRevisions = new Map(
  files
    .filter(({ url }) => isMedia(url))
    .map(({ url, revision }) => [new URL(url, self.location.href).href, revision]),
)

/** A new recording keeps the old one's address: the revision in the key tells them apart. */
function mediaKey({ url }: Request): string {
  const revision = mediaRevisions.get(url)
  return revision ? `${url}?v=${revision}` : url
}

const media = new CacheFirst({
  cacheName: MEDIA_CACHE,
  plugins: [
    { cacheKeyWillBeUsed: async ({ request }) => mediaKey(request) },
    { cacheWillUpdate: async ({ response }) => (isWholeMedia(response) ? response : null) },
    new ExpirationPlugin({
      maxEntries: 200,
      maxAgeSeconds: SIXTY_DAYS,
      purgeOnQuotaError: true,
    }),
  ],
})

// Players ask for ranges. The whole file is fetched and kept, and the range is cut from it.
registerRoute(
  ({ url, sameOrigin }) => sameOrigin && isMedia(url.pathname),
  async ({ event, request, url }) => {
    const response = await media.handle({
      event,
      request: new Request(url.href, { cache: 'no-cache' }),
    })
    const wantsRange = request.headers.has('range') && response.status === 200
    return wantsRange ? createPartialResponse(request, response) : response
  },
)
