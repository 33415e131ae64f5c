import { readViewportMetrics, usableViewportHeight } from '../../platform'

/** The class of the player's bottom bar, which stays in sight while a step scrolls. */
export const BOTTOM_BAR = 'rv-yol-bar'

/** How many pixels lie between the top of an element and the end of the room it may take. */
export function availableHeightBelow(element: HTMLElement): number {
  const { top } = element.getBoundingClientRect()
  const scroller = element.parentElement?.closest<HTMLElement>('[data-scroll]')
  if (scroller) {
    const padding = Number.parseFloat(getComputedStyle(scroller).paddingBottom) || 0
    const offset = top - scroller.getBoundingClientRect().top + scroller.scrollTop
    return scroller.clientHeight - padding - offset
  }
  const height = usableViewportHeight(readViewportMetrics(window)) ?? window.innerHeight
  const bar = document.querySelector(`.${BOTTOM_BAR}`)
  return height - (bar?.getBoundingClientRect().height ?? 0) - (top + window.scrollY)
}
