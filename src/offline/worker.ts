// The cache worker: after the first visit the app opens and works without a network.
import { ExpirationPlugin } from 'workbox-expiration'
import {
  cleanupOutdatedCaches,
  createHandlerBoundToURL,
  type PrecacheEntry,
  precacheAndRoute,
} from 'workbox-precaching'
import { createPartialResponse } from 'workbox-range-requests'
import { NavigationRoute, registerRoute } from 'workbox-routing'
import { CacheFirst } from 'workbox-strategies'

interface WorkerScope {
  __WB_MANIFEST: PrecacheEntry[]
  clients: { claim(): Promise<void> }
  skipWaiting(): Promise<void>
  addEventListener(
    type: 'activate' | 'message',
    listener: (event: {
      data?: { type?: string }
      waitUntil(work: Promise<unknown>): void
    }) => void,
  ): void
}
declare const self: WorkerScope

const SIXTY_DAYS = 60 * 24 * 60 * 60

self.addEventListener('message', (event) => {
  if (event.data?.type === 'SKIP_WAITING') event.waitUntil(self.skipWaiting())
})
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()))

cleanupOutdatedCaches()
precacheAndRoute(self.__WB_MANIFEST)
registerRoute(new NavigationRoute(createHandlerBoundToURL('/index.html')))

// A host may answer a missing file with the page: stored, it would silence that narration.
function isWholeMedia(response: Response): boolean {
  const type = response.headers.get('content-type') ?? ''
  return response.status === 200 && /^(audio|video)\//.test(type)
}

const media = new CacheFirst({
  cacheName: 'ravelo-media-v1',
  plugins: [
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
  ({ url, sameOrigin }) => sameOrigin && /\.mp[34]$/i.test(url.pathname),
  async ({ event, request, url }) => {
    const response = await media.handle({ event, request: new Request(url.href) })
    const wantsRange = request.headers.has('range') && response.status === 200
    return wantsRange ? createPartialResponse(request, response) : response
  },
)
