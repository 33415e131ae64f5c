import { useSyncExternalStore } from 'react'

/** The address's fragment with its "#", or an empty text. */
export function currentHash(): string {
  return window.location.hash
}

export function subscribeHash(listener: () => void): () => void {
  window.addEventListener('hashchange', listener)
  return () => window.removeEventListener('hashchange', listener)
}

/** Changes the fragment without a new history entry. No fragment-change event follows. */
export function replaceHash(hash: string): void {
  window.history.replaceState(null, '', hash)
}

export function useHash(): string {
  return useSyncExternalStore(subscribeHash, currentHash)
}
