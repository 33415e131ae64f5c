import { z } from 'zod'
import { type GameStep, refusePlay } from './family'
import { checkEach, type Report } from './report'

const levelsOf = <Level extends z.ZodType>(level: Level, most = 6) =>
  z.array(level).min(1).max(most)

/** A game whose levels are complete in themselves. */
export function ofLevels<Kind extends string, Level extends z.ZodType>(kind: Kind, level: Level) {
  return z.strictObject({ kind: z.literal(kind), levels: levelsOf(level) })
}

/** A game that is its own only level, or gives its levels the fields they leave out. */
export function withLevels<Kind extends string, Fields extends z.core.$ZodShape>(
  kind: Kind,
  level: z.ZodObject<Fields, z.core.$strict>,
  most?: number,
) {
  return level.extend({ kind: z.literal(kind), levels: levelsOf(level, most).optional() })
}

type LevelOf<Game> = Game extends { levels?: (infer Level)[] }
  ? Omit<Game, 'levels'> & Level
  : never

/** The levels a game plays: each takes the fields it lacks from the game, which may be its only one. */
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
