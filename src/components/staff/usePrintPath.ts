import { type RefObject, useEffect } from 'react'

/** Marks what holds an element, so that the print style can leave out everything beside it. */
export function usePrintPath(ref: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const path: HTMLElement[] = []
    for (let at = ref.current?.parentElement; at; at = at.parentElement) path.push(at)
    for (const element of path) element.dataset.printPath = ''
    return () => {
      for (const element of path) delete element.dataset.printPath
    }
  }, [ref])
}
