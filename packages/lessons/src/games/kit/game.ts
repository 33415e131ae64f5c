import type * as s from '../../schema'
import type { DegreeNote } from './notes'
import type { Report } from './report'

/** What the rules of a game know of the step it stands in. */
export interface GameStep {
  /** The step's own tune. */
  play: DegreeNote[] | undefined
  /** The degrees the pack's level has. */
  allowed: number[]
  report: Report
}

/** What packs and the application have to know of one kind of game. */
export interface GameRules<Game extends { kind: string }> {
  /** What a pack writes to configure it. */
  schema: s.Schema<Game>
  /** How long it takes a child; a game played in levels tells its first and each further one. */
  minutes: number | { first: number; further: number }
  /** Reports what can't be played. The schema has proved all shapes and bounds before. */
  check(game: NoInfer<Game>, step: GameStep): void
}

export const game = <Game extends { kind: string }>(rules: GameRules<Game>) => rules

export function refusePlay(game: { kind: string }, { play, report }: GameStep): void {
  if (play) report(`${game.kind} adımında play olmaz`)
}
