import { currentHash, safeSession } from './platform'

const SEEN_KEY = 'ravelo.splash.seen'

/** Whether a fresh start greets the child before the path opens. */
export function shouldShowSplash(): boolean {
  const wish = new URLSearchParams(window.location.search).get('splash')
  const isFreshStart = ['', '#', '#hos'].includes(currentHash())
  if (!isFreshStart || safeSession.read(SEEN_KEY) === '1' || wish === '0') return false
  return !navigator.webdriver || wish === '1'
}

export function markSplashSeen(): void {
  safeSession.write(SEEN_KEY, '1')
}
