import { useCallback } from 'react'

const SLACK_PX = 2

export type ScrollMore = 'above' | 'below' | 'both'

/** On which side of a scroll box there is more to see. */
export function scrollMoreState(
  top: number,
  inner: number,
  content: number,
): ScrollMore | undefined {
  if (content <= inner + SLACK_PX) return undefined
  const hasAbove = top > SLACK_PX
  const hasBelow = top + inner < content - SLACK_PX
  if (hasAbove && hasBelow) return 'both'
  if (hasAbove) return 'above'
  return hasBelow ? 'below' : undefined
}

function watchScrollBox(box: HTMLElement): () => void {
  const update = () => {
    const more = scrollMoreState(box.scrollTop, box.clientHeight, box.scrollHeight)
    if (more) box.dataset.more = more
    else delete box.dataset.more
  }
  // Measures only once in a frame, as measuring makes the browser lay out the whole page.
  let frame = 0
  const updateSoon = () => {
    frame ||= requestAnimationFrame(() => {
      frame = 0
      update()
    })
  }
  const sizes = new ResizeObserver(updateSoon)
  const content = new MutationObserver(updateSoon)
  sizes.observe(box)
  content.observe(box, { childList: true, subtree: true, characterData: true })
  box.addEventListener('scroll', update, { passive: true })
  window.addEventListener('resize', update)
  update()
  return () => {
    cancelAnimationFrame(frame)
    sizes.disconnect()
    content.disconnect()
    box.removeEventListener('scroll', update)
    window.removeEventListener('resize', update)
  }
}

/** A reference for a scroll box, which then tells in "data-more" where there is more to see. */
export function useScrollMoreHint(): (box: HTMLElement | null) => (() => void) | undefined {
  return useCallback((box: HTMLElement | null) => (box ? watchScrollBox(box) : undefined), [])
}
