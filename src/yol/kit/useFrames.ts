import { useEffect, useEffectEvent } from 'react'

/** Calls `draw` in every frame. It should write styles: state that changes so often is too slow. */
export function useFrames(isWanted: boolean, draw: () => void): void {
  const drawNow = useEffectEvent(draw)
  useEffect(() => {
    if (!isWanted) return
    let frame = requestAnimationFrame(function next() {
      drawNow()
      frame = requestAnimationFrame(next)
    })
    return () => cancelAnimationFrame(frame)
  }, [isWanted])
}
