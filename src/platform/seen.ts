/**
 * Does something at once, or as soon as the hidden page is seen again. The function it returns
 * gives up waiting.
 */
export function whenSeen(action: () => void): () => void {
  if (!document.hidden) {
    action()
    return () => {}
  }
  const look = () => {
    if (document.hidden) return
    giveUp()
    action()
  }
  const giveUp = () => document.removeEventListener('visibilitychange', look)
  document.addEventListener('visibilitychange', look)
  return giveUp
}

/** A timer for what may sound by itself: it never does while the child is in another app. */
export function laterWhenSeen(action: () => void, delayMs: number): () => void {
  let giveUp = () => clearTimeout(timer)
  const timer = setTimeout(() => {
    giveUp = whenSeen(action)
  }, delayMs)
  return () => giveUp()
}
