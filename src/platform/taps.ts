const TAP_MAX_TRAVEL_PX = 40
const TAP_MAX_DURATION_MS = 700
const TAP_CLICK_DELAY_MS = 90
const SCROLL_TOLERANCE_PX = 1
const CLICK_TOLERANCE_MS = 1

const lessonScreen = '.rv-yol-lesson'
const actionable = 'button, [role="button"], a[href], summary, .dn-hit-btn'

/** Marks a control that already acts when it is pressed down (see `usePress`). */
export const ACTS_ON_PRESS = 'data-acts-on-press'

interface TouchStart {
  event: TouchEvent
  element: Element
  x: number
  y: number
  time: number
  scroll: number
}

function scrollOffset(element: Element): number {
  let offset = element.ownerDocument.defaultView?.scrollY ?? 0
  for (let at: Element | null = element; at; at = at.parentElement)
    offset += at.scrollTop + at.scrollLeft
  return offset
}

function isDisabled(control: Element): boolean {
  return control.matches(':disabled') || control.getAttribute('aria-disabled') === 'true'
}

/** The control a swallowed tap was meant for, if there is one that wants a click. */
function controlAt(element: Element): HTMLElement | undefined {
  const control = element.isConnected ? element.closest<HTMLElement>(actionable) : null
  if (!control || isDisabled(control) || control.hasAttribute(ACTS_ON_PRESS)) return undefined
  return control
}

/**
 * Some web views don't send the click after a tap. In the lesson screen, this adds the missing
 * click.
 */
export function installTapClickFix(page: Document = document): () => void {
  const options = { capture: true, passive: true }
  const rootStyle = page.documentElement.style
  let lastClick = Number.NEGATIVE_INFINITY
  let start: TouchStart | undefined
  let timer: ReturnType<typeof setTimeout> | undefined

  const onClick = () => {
    lastClick = performance.now()
  }

  const onTouchStart = (event: TouchEvent) => {
    start = undefined
    const touch = event.touches[0]
    const element = event.target
    if (event.touches.length !== 1 || !touch || !(element instanceof Element)) return
    if (!element.closest(lessonScreen)) return
    start = {
      event,
      element,
      x: touch.clientX,
      y: touch.clientY,
      time: performance.now(),
      scroll: scrollOffset(element),
    }
  }

  const onTouchEnd = (event: TouchEvent) => {
    const begun = start
    start = undefined
    const touch = event.changedTouches[0]
    if (!begun || !touch || event.touches.length > 0) return
    const ended = performance.now()
    const isTap =
      Math.hypot(touch.clientX - begun.x, touch.clientY - begun.y) <= TAP_MAX_TRAVEL_PX &&
      ended - begun.time <= TAP_MAX_DURATION_MS
    clearTimeout(timer)
    timer = setTimeout(() => {
      const wasHandled = begun.event.defaultPrevented || event.defaultPrevented
      const hasClicked = lastClick >= ended - CLICK_TOLERANCE_MS
      const hasScrolled = Math.abs(scrollOffset(begun.element) - begun.scroll) > SCROLL_TOLERANCE_PX
      if (!isTap || wasHandled || hasClicked || hasScrolled) return
      // Looks like a finger's own click, so that double taps are recognised.
      const { x: clientX, y: clientY } = begun
      const click = { bubbles: true, cancelable: true, detail: 1, clientX, clientY }
      controlAt(begun.element)?.dispatchEvent(new MouseEvent('click', click))
    }, TAP_CLICK_DELAY_MS)
  }

  // No zoom by a double tap, so browsers need not wait before they click.
  rootStyle.setProperty('touch-action', 'manipulation')
  page.addEventListener('click', onClick, options)
  page.addEventListener('touchstart', onTouchStart, options)
  page.addEventListener('touchend', onTouchEnd, options)
  return () => {
    clearTimeout(timer)
    rootStyle.removeProperty('touch-action')
    page.removeEventListener('click', onClick, options)
    page.removeEventListener('touchstart', onTouchStart, options)
    page.removeEventListener('touchend', onTouchEnd, options)
  }
}
