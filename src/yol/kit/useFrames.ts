import { useEffect, useEffectEvent } from 'react'

/** Draws once in every frame while it is wanted. Write styles here, and no state but what seldom changes. */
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
