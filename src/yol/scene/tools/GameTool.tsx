import type { GameSpec } from '@tuvo/lessons'
import { type ComponentType, Suspense, useContext, useState } from 'react'
import { games } from '../../games'
import { WonBefore } from '../../kit/GameArea'
import type { GameKind, GameProps } from '../../kit/types'
import { MadeInGame, MadeInLesson } from '../../kit/useMade'
import { useStable } from '../../kit/useStable'
import type { Scene } from '../useStepScene'
import { GameRoom } from './GameRoom'

/** The table gives each kind the game that takes its configuration; types can't follow that. */
const gameFor = (spec: GameSpec) => games[spec.kind].Screen as ComponentType<GameProps<GameKind>>

/** The game of a step. */
export function GameTool({ scene }: { scene: Scene }) {
  const { task, env, week, pack, index } = scene
  const [wasWon] = useState(env.isDone)
  const lesson = useContext(MadeInLesson)
  const [made] = useState(() => ({
    known: wasWon ? lesson?.get(index) : undefined,
    now: new Map<string, unknown>(),
  }))
  const onOk = useStable(() => {
    lesson?.set(index, made.now)
    env.onOk()
  })
  if (!task?.game) return null
  const Game = gameFor(task.game)
  return (
    <GameRoom>
      <WonBefore value={wasWon}>
        <MadeInGame value={made}>
          <Suspense>
            <Game
              env={{ ...env, onOk }}
              config={task.game}
              play={task.play ?? []}
              week={week}
              pack={pack}
            />
          </Suspense>
        </MadeInGame>
      </WonBefore>
    </GameRoom>
  )
}
