import { useEffect } from 'react'

const AGAIN_MS = 5000

/**
 * Asks again for something that is missing: every few seconds, and as soon as the network is back.
 */
export function useAskAgain(isMissing: boolean, ask: () => Promise<unknown>): void {
  useEffect(() => {
    if (!isMissing) return
    let unanswered = 0
    const again = async () => {
      unanswered += 1
      await ask().catch(() => {})
      unanswered -= 1
    }
    // Waits for the answer before it asks again. Only the answer to the latest question counts, so
    // a slow server could otherwise never give one.
    const timer = setInterval(() => unanswered === 0 && void again(), AGAIN_MS)
    window.addEventListener('online', again)
    return () => {
      clearInterval(timer)
      window.removeEventListener('online', again)
    }
  }, [isMissing, ask])
}
