import { useLayoutEffect, useRef } from 'react'

/** Gives the focus back to the control that lost it by being disabled while something ran. */
export function useKeptFocus(isBusy: boolean): void {
  const focused = useRef<Element>(null)
  const wasBusy = useRef(false)
  // Asked before the control is disabled: some browsers take the focus from it at once.
  if (isBusy && !wasBusy.current) focused.current = document.activeElement
  wasBusy.current = isBusy
  useLayoutEffect(() => {
    const hasLostFocus = !isBusy && document.activeElement === document.body
    if (hasLostFocus && focused.current instanceof HTMLElement)
      focused.current.focus({ preventScroll: true })
  }, [isBusy])
}
