import { useLayoutEffect, useRef } from 'react'
import { useEditorStore } from '../../../store/editor'

/** The band over the sounding step. It moves without drawing anything again. */
export function Playhead() {
  const band = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const follow = ({ isPlaying, currentPlayStep } = useEditorStore.getState()) => {
      if (!band.current) return
      band.current.hidden = !isPlaying
      band.current.style.transform = `translateX(${currentPlayStep * 100}%)`
    }
    follow()
    return useEditorStore.subscribe(follow)
  }, [])
  return <div ref={band} className="board-head" aria-hidden="true" />
}
