import { useLayoutEffect, useRef } from 'react'

/** Gives the focus back to the control that lost it by being disabled while something ran. */
export function useKeptFocus(isBusy: boolean): void {
  const focused = useRef<Element>(null)
  // Read during the render, before the control is disabled: some browsers then take the focus from
  // it at once.
  if (isBusy) focused.current ??= document.activeElement
  useLayoutEffect(() => {
    if (isBusy) return
    const hasLostFocus = document.activeElement === document.body
    if (hasLostFocus && focused.current instanceof HTMLElement)
      focused.current.focus({ preventScroll: true })
    focused.current = null
  }, [isBusy])
}
