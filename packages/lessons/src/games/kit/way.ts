import type * as s from '../../schema'
import type { GameRules } from './game'
import { expandLevels, type LevelOf } from './levels'
import type { DegreeNote } from './notes'

// Only the authors' tools ask whether a game can be won. Each game answers in an export beside its
// rules, so that the application doesn't load the answer.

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

/** What would confuse a child in a game that keeps the rules and can be won. */
export type Trap<Rules> = (game: ConfigurationOf<Rules>) => string | false | undefined

/** For games in which the child repeats what was heard or shown: the rules ensure that it can. */
export const asShown = () => 'as shown'

/** A game is won when all its levels are. */
export function throughLevels<Game extends { levels?: object[] }>(
  game: Game,
  wayOf: (level: LevelOf<Game>) => unknown,
): unknown {
  const ways = expandLevels(game).map(wayOf)
  return ways.every(Boolean) ? ways : undefined
}
