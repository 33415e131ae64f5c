import { overflowPx } from '../../platform'
import { BOTTOM_BAR } from '../kit/roomBelow'

const warnedScreens = new Set<string>()

/** By how many pixels the player's bottom bar is out of sight; the console is told once a screen. */
export function checkBottomBarFit(screen: string): number {
  const bar = document.querySelector(`.${BOTTOM_BAR}`)
  if (!bar) return 0
  const view = window.visualViewport
  const visibleBottom = view ? view.offsetTop + view.height : window.innerHeight
  const overflow = overflowPx(bar.getBoundingClientRect().bottom, visibleBottom)
  if (overflow > 0 && !warnedScreens.has(screen)) {
    warnedScreens.add(screen)
    const place = `(ekran: ${screen}, görünür: ${Math.round(visibleBottom)}px)`
    console.warn(`[ravelo] alt çubuk görünür alanın ${overflow}px dışında ${place}`)
  }
  return overflow
}

/** Checks once the screen is laid out, unless it is cancelled before. */
export function scheduleBottomBarCheck(screen: string): () => void {
  let frame = requestAnimationFrame(() => {
    frame = requestAnimationFrame(() => checkBottomBarFit(screen))
  })
  return () => cancelAnimationFrame(frame)
}
