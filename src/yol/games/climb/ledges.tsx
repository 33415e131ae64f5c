import type { ClimbLevel } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { GameStone, type GameStoneState } from '../../kit'

/** What the mountain shows of the climb, as a world and flat. */
export interface MountainProps {
  level: ClimbLevel
  /** The ledge on which Zunu stands, and to which he has climbed. */
  here: number
  position: number
  isOnTop: boolean
  /** The route sounds once more, and Zunu walks it. */
  isWalking: boolean
  wobble: boolean
  shakes: number
}

interface LedgeFaceProps extends Pick<MountainProps, 'level' | 'here' | 'position' | 'isOnTop'> {
  index: number
}

function ledgeState({ index, here, position, isOnTop }: LedgeFaceProps): GameStoneState {
  if (index === here) return 'lit'
  return index < position || isOnTop ? 'ok' : 'idle'
}

/** The stone of a ledge. Without colours a ledge is a grey rock until it is climbed. */
export function LedgeFace(props: LedgeFaceProps) {
  const { level, index, position, isOnTop } = props
  const state = ledgeState(props)
  const isRock = level.plain && index >= position && !isOnTop
  if (!isRock) return <GameStone degree={level.route[index]!} state={state} />
  return (
    <span className={joinClasses('g-stone climb-bare', state === 'lit' && 'is-lit')}>
      <svg className="climb-rock" viewBox="0 0 24 24" aria-hidden="true">
        <path d="M6 8.5h.01M9.5 6.5h.01M8 12h.01M17 13h.01M14.5 17.5h.01M18 17h.01" />
      </svg>
    </span>
  )
}
