import { type ReactNode, useCallback } from 'react'

/** Tells a game how much room it has, before it is painted and whenever that changes. */
export function GameRoom({ children }: { children: ReactNode }) {
  const measure = useCallback((room: HTMLDivElement | null) => {
    if (!room) return
    const write = () => {
      room.style.setProperty('--room-w', `${room.clientWidth}px`)
      room.style.setProperty('--room-h', `${room.clientHeight}px`)
    }
    write()
    const sizes = new ResizeObserver(write)
    sizes.observe(room)
    return () => sizes.disconnect()
  }, [])
  return (
    <div ref={measure} className="game-room">
      {children}
    </div>
  )
}
