import type { ReactNode } from 'react'
import { keepSize } from '../../../platform'

const keepRoomSize = keepSize('room')

/** Tells a game how much room it has, before it is painted and whenever that changes. */
export function GameRoom({ children }: { children: ReactNode }) {
  return (
    <div ref={keepRoomSize} className="game-room">
      {children}
    </div>
  )
}
