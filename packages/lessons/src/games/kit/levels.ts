import * as s from '../../schema'
import { type GameStep, refusePlay } from './game'
import { checkEach, type Report } from './report'

const levelsOf = <Level>(level: s.Schema<Level>, most = 6) => s.array(level).min(1).max(most)

/** A game whose levels are complete in themselves. */
export function ofLevels<Kind extends string, Level>(kind: Kind, level: s.Schema<Level>) {
  return s.strictObject({ kind: s.literal(kind), levels: levelsOf(level) })
}

/** A game that may have levels, which take the fields that they lack from it. */
export function withLevels<Kind extends string, Fields extends s.Fields>(
  kind: Kind,
  level: s.ObjectSchema<Fields>,
  most?: number,
) {
  return level.extend({ kind: s.literal(kind), levels: levelsOf(level, most).optional() })
}

export type LevelOf<Game> = Game extends { levels?: (infer Level)[] }
  ? Omit<Game, 'levels'> & Level
  : never

/** The levels a game plays, each with the fields that it takes from the game. */
export function expandLevels<Game extends { levels?: object[] }>(game: Game): LevelOf<Game>[] {
  const { levels, ...shared } = game
  const ownFields = levels?.length ? levels : [{}]
  return ownFields.map((own) => ({ ...shared, ...own }) as LevelOf<Game>)
}

type LevelCheck<Level> = (level: Level, allowed: number[], report: Report) => void

/** The rules of a game that brings its own tunes, level by level. */
export function byLevel<Level extends object>(levelWord: string, check: LevelCheck<Level>) {
  return (game: { kind: string; levels?: Partial<Level>[] }, step: GameStep): void => {
    refusePlay(game, step)
    const levels = expandLevels(game) as Level[]
    checkEach(levels, `${game.kind} ${levelWord}`, step.report, (level, report) =>
      check(level, step.allowed, report),
    )
  }
}
