import type { GameKind, GameSpec, games } from '../games'
import * as files from '../games'
import type { Scene, Trap, Way } from '../games/kit'
import type { LessonPack } from '../pack'
import { sceneOf } from './scene'

export { sceneOf }

type Games = typeof games

/** Beside the rules of each kind its file has the way to win it, and may have a trap to avoid. */
const solvers: { [Kind in GameKind as `${Kind}Way`]: Way<Games[Kind]> } & {
  [Kind in GameKind as `${Kind}Trap`]?: Trap<Games[Kind]>
} = files

function faultOf(game: GameSpec, scene: Scene): string | false | undefined {
  const wayOf = solvers[`${game.kind}Way`] as Way<Games[GameKind]>
  const trapIn = solvers[`${game.kind}Trap`] as Trap<Games[GameKind]> | undefined
  return wayOf(game, scene) ? trapIn?.(game) : 'kazanılamaz'
}

/**
 * The games of a lesson that a child could not win or would be lost in. It searches long and is
 * meant for the tests of our own packs, never for a child's device.
 */
export function gamesToMend(pack: LessonPack): string[] {
  return pack.steps.flatMap((step, i) => {
    if (step.kind !== 'task' || !step.game) return []
    const { game } = step
    const fault = faultOf(game, sceneOf(pack, step))
    return fault ? [`${pack.week}. hafta, ${i + 1}. adım, ${game.kind}: ${fault}`] : []
  })
}
