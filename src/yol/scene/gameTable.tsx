import type { GameNote, GameSpec, LessonPack } from '@tuvo/lessons'
import { lazy, type ReactNode } from 'react'
import type { GameEnv } from '../kit/types'

/** What games can ask for besides their configuration. */
export interface GameGiven {
  env: GameEnv
  /** The step's own tune. */
  play: GameNote[] | undefined
  week: number
  pack: LessonPack
}

type GameTable = {
  [Kind in GameSpec['kind']]?: (
    config: Extract<GameSpec, { kind: Kind }>,
    given: GameGiven,
  ) => ReactNode
}

const EchoGame = lazy(() => import('../games/echo/EchoGame'))
const SpotGame = lazy(() => import('../games/spot/SpotGame'))

/** Every game by its kind, loaded on first use. */
const games: GameTable = {
  echo: (config, { env }) => <EchoGame env={env} config={config} />,
  spot: (config, { env, play }) => play && <SpotGame env={env} config={config} play={play} />,
}

export const isGameBuilt = (game: GameSpec) => game.kind in games

export function renderGame(game: GameSpec, given: GameGiven): ReactNode {
  const render = games[game.kind] as ((config: GameSpec, given: GameGiven) => ReactNode) | undefined
  return render?.(game, given)
}
