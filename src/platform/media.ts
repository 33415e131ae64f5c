import { useCallback, useSyncExternalStore } from 'react'

function queryList(query: string): MediaQueryList | undefined {
  return typeof matchMedia === 'function' ? matchMedia(query) : undefined
}

/** Whether a media query holds now; false where there are no media queries. */
export function mediaMatches(query: string): boolean {
  return queryList(query)?.matches ?? false
}

export function subscribeMedia(query: string, listener: () => void): () => void {
  const list = queryList(query)
  list?.addEventListener('change', listener)
  return () => list?.removeEventListener('change', listener)
}

export function useMediaQuery(query: string): boolean {
  const subscribe = useCallback((listener: () => void) => subscribeMedia(query, listener), [query])
  return useSyncExternalStore(subscribe, () => mediaMatches(query))
}

export const REDUCED_MOTION = '(prefers-reduced-motion: reduce)'
