import { type FocusEvent, useLayoutEffect, useRef } from 'react'

/**
 * When the toy with the keyboard's focus goes away, the one in its place gets the focus. Otherwise
 * the child would have to begin at the top of the page.
 */
export function useFocusedPlace() {
  const area = useRef<HTMLDivElement>(null)
  const place = useRef(-1)
  const toys = () => [...(area.current?.querySelectorAll<HTMLElement>('button') ?? [])]

  useLayoutEffect(() => {
    if (place.current < 0 || document.activeElement !== document.body) return
    const all = toys()
    all[Math.min(place.current, all.length - 1)]?.focus({ preventScroll: true })
  })
  return {
    ref: area,
    onFocus(event: FocusEvent<HTMLElement>) {
      place.current = toys().indexOf(event.target)
    },
    onBlur() {
      place.current = -1
    },
  }
}
