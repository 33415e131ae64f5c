import { MEDIA_CACHE } from './mediaCache'

/** Zunu's other poses: without them the one that is there stands for all. */
const SPARE_PICTURES = '/zunu3d/'

async function dropPictures(): Promise<boolean> {
  const dropped: boolean[] = []
  for (const name of await caches.keys()) {
    const cache = await caches.open(name)
    for (const request of await cache.keys())
      if (request.url.includes(SPARE_PICTURES)) dropped.push(await cache.delete(request))
  }
  return dropped.includes(true)
}

/**
 * On a full device, gives up what can be fetched again for what a child has made: narration first,
 * then pictures. Answers whether there was any.
 */
export async function makeRoom(): Promise<boolean> {
  try {
    return (await caches.delete(MEDIA_CACHE)) || (await dropPictures())
  } catch {
    return false
  }
}
