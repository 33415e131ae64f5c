import { useLayoutEffect, useRef } from 'react'

/** Gives the focus back to the control that lost it by being disabled while something ran. */
export function useKeptFocus(isBusy: boolean): void {
  const focused = useRef<Element>(null)
  useLayoutEffect(() => {
    if (isBusy) focused.current = document.activeElement
    else if (document.activeElement === document.body && focused.current instanceof HTMLElement)
      focused.current.focus({ preventScroll: true })
  }, [isBusy])
}
