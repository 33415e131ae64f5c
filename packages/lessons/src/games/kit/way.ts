import type * as s from '../../schema'
import type { GameRules } from './game'
import { expandLevels, type LevelOf } from './levels'
import type { DegreeNote } from './notes'

// Only the authors' tools ask whether a game can be won. What answers them is never part of the
// rules but an export of its own, so that it stays out of the application.

/** What a child has before them when a game begins. */
export interface Scene {
  /** The degrees that sound. */
  pads: number[]
  /** The step's own tune. */
  play: DegreeNote[]
  beatMs: number
  /** How long one square of the grid lasts. */
  squareMs: number
  cycle: { squares: number; groupStarts: number[] }
}

type ConfigurationOf<Rules> =
  Rules extends GameRules<{ kind: string }> ? s.infer<Rules['schema']> : never

/** What a child does to win; nothing when nothing wins. */
export type Way<Rules> = (game: ConfigurationOf<Rules>, scene: Scene) => unknown

/** What would leave a child at a loss, although the rules let it through and it can be won. */
export type Trap<Rules> = (game: ConfigurationOf<Rules>) => string | false | undefined

/** The child gives back what was heard or shown, and a pack that keeps the rules allows it. */
export const asShown = () => 'as shown'

/** A game is won when all its levels are. */
export function throughLevels<Game extends { levels?: object[] }>(
  game: Game,
  wayOf: (level: LevelOf<Game>) => unknown,
): unknown {
  const ways = expandLevels(game).map(wayOf)
  return ways.every(Boolean) ? ways : undefined
}
