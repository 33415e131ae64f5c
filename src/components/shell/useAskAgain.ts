import { useEffect } from 'react'

const AGAIN_MS = 5000

/** Asks again for what is missing: as soon as the network is back, and now and then. */
export function useAskAgain(isMissing: boolean, ask: () => Promise<unknown>): void {
  useEffect(() => {
    if (!isMissing) return
    let unanswered = 0
    const again = async () => {
      unanswered += 1
      await ask().catch(() => {})
      unanswered -= 1
    }
    // Only the answer to the latest question counts: a slow server would never get to give one.
    const timer = setInterval(() => unanswered === 0 && void again(), AGAIN_MS)
    window.addEventListener('online', again)
    return () => {
      clearInterval(timer)
      window.removeEventListener('online', again)
    }
  }, [isMissing, ask])
}
