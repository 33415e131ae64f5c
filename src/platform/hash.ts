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

/**
 * Does something and then opens another screen, unless the child has left this one meanwhile.
 * Answers whether it could be done.
 */
export async function goOnceDone(hash: string, act: () => Promise<boolean>): Promise<boolean> {
  const before = currentHash()
  const isDone = await act()
  if (isDone && currentHash() === before) window.location.hash = hash
  return isDone
}

export function useHash(): string {
  return useSyncExternalStore(subscribeHash, currentHash)
}
