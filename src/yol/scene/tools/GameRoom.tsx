import type { ReactNode } from 'react'
import { keepSize } from '../../../platform'
import { useWorldOn, WorldChosen } from '../../../store/worldMode'

const keepRoomSize = keepSize('room')

/** Tells a game how much room it has, before it is painted and whenever that changes. */
export function GameRoom({ children }: { children: ReactNode }) {
  const { on } = useWorldOn()
  return (
    <div ref={keepRoomSize} className="game-room">
      <WorldChosen value={on}>{children}</WorldChosen>
    </div>
  )
}
