import { type GameStep, refusePlay } from './family'
import { expandLevels } from './levels'
import { checkEach, type Report } from './report'

export type LevelCheck<Level> = (level: Level, allowed: number[], report: Report) => void

/** The rules of a game that brings its own tunes, level by level. */
export function byLevel<Level extends object>(levelWord: string, check: LevelCheck<Level>) {
  return (game: { kind: string; levels?: Level[] }, step: GameStep): void => {
    refusePlay(game, step)
    checkEach(expandLevels(game) as Level[], `${game.kind} ${levelWord}`, step.report, (level, say) =>
      check(level, step.allowed, say),
    )
  }
}
