import { useLayoutEffect, useRef } from 'react'
import { useEditorStore } from '../../../store/editor'

/** Turns a board that is wider than the screen, like a page, to where the playhead is. */
function turnTo(band: HTMLElement, step: number): void {
  const board = band.closest('.board-scroll')
  if (!board || board.scrollWidth <= board.clientWidth) return
  const left = step * band.offsetWidth
  const isSeen = left >= board.scrollLeft && left < board.scrollLeft + visibleSteps(board, band)
  if (!isSeen) board.scrollLeft = left
}

/** The width in which steps are seen, beside the names that stay. */
function visibleSteps(board: Element, band: HTMLElement): number {
  const names = band.parentElement?.offsetLeft ?? 0
  return board.clientWidth - names - band.offsetWidth
}

/** The band over the sounding step. It moves without drawing anything again. */
export function Playhead() {
  const band = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    let shownStep = -1
    const follow = ({ isPlaying, currentPlayStep } = useEditorStore.getState()) => {
      const step = isPlaying ? currentPlayStep : -1
      if (!band.current || step === shownStep) return
      shownStep = step
      band.current.hidden = !isPlaying
      band.current.style.transform = `translateX(${currentPlayStep * 100}%)`
      if (isPlaying) turnTo(band.current, currentPlayStep)
    }
    follow()
    return useEditorStore.subscribe(follow)
  }, [])
  return <div ref={band} className="board-head" aria-hidden="true" hidden />
}
