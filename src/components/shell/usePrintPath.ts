import { type RefObject, useEffect } from 'react'

/** Lets the page print this element alone; the style leaves out everything beside it. */
export function usePrintPath(ref: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const printed = ref.current
    if (!printed) return undefined
    const path: HTMLElement[] = []
    for (let at = printed.parentElement; at; at = at.parentElement) path.push(at)
    for (const element of path) element.dataset.printPath = ''
    printed.dataset.printed = ''
    return () => {
      for (const element of path) delete element.dataset.printPath
    }
  }, [ref])
}
