import type { GameSpec } from '../games'
import type { LessonPack } from '../pack'
import { type Scene, sceneOf } from './scene'
import { trapIn } from './traps'
import { ways } from './ways'

function canWin(game: GameSpec, scene: Scene): boolean {
  const way = ways[game.kind] as (game: GameSpec, scene: Scene) => unknown
  return Boolean(way(game, scene))
}

/**
 * The games of a lesson that a child could not win or would be lost in. It searches long and is
 * meant for the tests of our own packs, never for a child's device.
 */
export function gamesToMend(pack: LessonPack): string[] {
  return pack.steps.flatMap((step, i) => {
    if (step.kind !== 'task' || !step.game) return []
    const { game } = step
    const fault = canWin(game, sceneOf(pack, step)) ? trapIn(game) : 'kazanılamaz'
    return fault ? [`${pack.week}. hafta, ${i + 1}. adım, ${game.kind}: ${fault}`] : []
  })
}
