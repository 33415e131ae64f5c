import { MEDIA_CACHE } from './mediaCache'

/** Pictures of Zunu's poses. Where one is missing, the app shows another pose. */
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
 * Makes room on a full device for what a child has made. Deletes only what can be fetched again:
 * narration first, then pictures. Answers whether there was anything to delete.
 */
export async function makeRoom(): Promise<boolean> {
  try {
    return (await caches.delete(MEDIA_CACHE)) || (await dropPictures())
  } catch {
    return false
  }
}
