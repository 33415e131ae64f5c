/*
 * Bundles several kinds of games with one rule for each, so that a caller can ask whether a game
 * belongs to the family and have it checked. Both answers come from one map from kind to rule.
 */
import type * as z from '../../schema'
import { type DegreeNote, type GameNote, toDegreeNote } from './notes'
import type { Report } from './report'

/** What the rules of a game know of the step it stands in. */
export interface GameStep {
  /** The step's own tune. */
  play: DegreeNote[] | undefined
  /** The degrees the pack's level has. */
  allowed: number[]
  report: Report
}

type KindSchema = z.Schema<{ kind: string }>

export type GameRules<Game extends { kind: string }> = {
  /**
   * Each rule receives the configuration narrowed to its own kind, and leaving out a kind is a
   * type error.
   */
  [Kind in Game['kind']]: (game: Extract<Game, { kind: Kind }>, step: GameStep) => void
}

export function gameFamily<const Kinds extends readonly KindSchema[]>(
  kinds: Kinds,
  rules: GameRules<z.infer<Kinds[number]>>,
) {
  type Game = z.infer<Kinds[number]>
  const ruleOf = new Map<string, (game: Game, step: GameStep) => void>(Object.entries(rules))
  return {
    kinds,
    includes: (game: { kind: string }): game is Game => ruleOf.has(game.kind),
    check(game: Game, play: GameNote[] | undefined, allowed: number[], report: Report): void {
      // A kind outside the family is passed over without a finding.
      ruleOf.get(game.kind)?.(game, { play: play?.map(toDegreeNote), allowed, report })
    },
  }
}

export function refusePlay(game: { kind: string }, { play, report }: GameStep): void {
  if (play) report(`${game.kind} adımında play olmaz`)
}
