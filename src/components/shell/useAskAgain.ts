import { useEffect } from 'react'

const AGAIN_MS = 5000

/** Asks again for what is missing: as soon as the network is back, and now and then. */
export function useAskAgain(isMissing: boolean, ask: () => Promise<unknown>): void {
  useEffect(() => {
    if (!isMissing) return
    const again = () => void ask().catch(() => {})
    const timer = setInterval(again, AGAIN_MS)
    window.addEventListener('online', again)
    return () => {
      clearInterval(timer)
      window.removeEventListener('online', again)
    }
  }, [isMissing, ask])
}
