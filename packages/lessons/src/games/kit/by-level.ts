import { z } from 'zod'
import { type GameStep, refusePlay } from './family'
import { expandLevels } from './levels'
import { checkEach, type Report } from './report'

export const levelsOf = <Level extends z.ZodType>(level: Level, most = 6) =>
  z.array(level).min(1).max(most)

/** A game that is its own only level, or gives its levels the fields they leave out. */
export function withLevels<Kind extends string, Fields extends z.core.$ZodShape>(
  kind: Kind,
  level: z.ZodObject<Fields, z.core.$strict>,
  most?: number,
) {
  return level.extend({ kind: z.literal(kind), levels: levelsOf(level, most).optional() })
}

export type LevelCheck<Level> = (level: Level, allowed: number[], report: Report) => void

/** The rules of a game that brings its own tunes, level by level. */
export function byLevel<Level extends object>(levelWord: string, check: LevelCheck<Level>) {
  return (game: { kind: string; levels?: Level[] }, step: GameStep): void => {
    refusePlay(game, step)
    checkEach(
      expandLevels(game) as Level[],
      `${game.kind} ${levelWord}`,
      step.report,
      (level, say) => check(level, step.allowed, say),
    )
  }
}
