import { useSyncExternalStore } from 'react'

/** The address's fragment with its "#", or an empty text. */
export function currentHash(): string {
  return window.location.hash
}

export function subscribeHash(listener: () => void): () => void {
  window.addEventListener('hashchange', listener)
  return () => window.removeEventListener('hashchange', listener)
}

/** What was put down with the present address; it survives a reload. */
export function historyState(): unknown {
  return window.history.state
}

/** Changes the fragment without a new history entry. No fragment-change event follows. */
export function replaceHash(hash: string, state = historyState()): void {
  window.history.replaceState(state, '', hash)
}

export function useHash(): string {
  return useSyncExternalStore(subscribeHash, currentHash)
}
