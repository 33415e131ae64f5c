import { type RefObject, useLayoutEffect } from 'react'
import { availableHeightBelow } from '../kit/roomBelow'

const LEAST_HEIGHT = 160

/**
 * Keeps an editor as low as the lesson's screen allows, so that the button to go on stays in sight.
 */
export function useInlineMaxHeight(editor: RefObject<HTMLElement | null>): void {
  // After every render, since the step around the editor may have changed.
  useLayoutEffect(() => {
    const element = editor.current
    if (!element) return
    const fitRoom = () => {
      const height = Math.max(LEAST_HEIGHT, Math.floor(availableHeightBelow(element)))
      element.style.setProperty('--rv-inline-max', `${height}px`)
    }
    fitRoom()
    const screen = element.closest('main')
    const observer = new ResizeObserver(fitRoom)
    if (screen) observer.observe(screen)
    window.addEventListener('resize', fitRoom)
    return () => {
      observer.disconnect()
      window.removeEventListener('resize', fitRoom)
    }
  })
}
