import type { GameSpec } from '@tuvo/lessons'
import { type ComponentType, Suspense, useEffectEvent, useLayoutEffect, useState } from 'react'
import { games } from '../../games'
import { WonBefore } from '../../kit/GameArea'
import type { GameKind, GameProps } from '../../kit/types'
import type { Scene } from '../useStepScene'
import { GameRoom } from './GameRoom'

/**
 * The screen of a game. Each takes the configuration of its own kind, which types can't express.
 */
const gameFor = (spec: GameSpec) => games[spec.kind].Screen as ComponentType<GameProps<GameKind>>

/** The game of a step. */
export function GameTool({ scene }: { scene: Scene }) {
  const { task, env, week, pack } = scene
  const [wasWon, setWasWon] = useState(env.isDone)
  // Effects run again when a kept game is shown again.
  const arrive = useEffectEvent(() => setWasWon(env.isDone))
  useLayoutEffect(() => arrive(), [])
  if (!task?.game) return null
  const Game = gameFor(task.game)
  return (
    <GameRoom>
      <WonBefore value={wasWon}>
        <Suspense>
          <Game env={env} config={task.game} play={task.play ?? []} week={week} pack={pack} />
        </Suspense>
      </WonBefore>
    </GameRoom>
  )
}
