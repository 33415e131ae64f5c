import { cycleById, groupStarts } from '@tuvo/theory'
import { type Scene, toDegreeNote } from '../games/kit'
import { type LessonPack, levelDegrees, type TaskStep } from '../pack'

/** What a child has before them when the game of a step begins. */
export function sceneOf(pack: LessonPack, step: TaskStep): Scene {
  const cycle = cycleById(pack.cycleId)
  const [count, unit] = cycle.stepValue
  const beatUnit = cycle.tempoUnit === 'quarter' ? 4 : 8
  const beatMs = 60_000 / pack.tempo
  return {
    pads: levelDegrees(pack.level),
    play: step.play?.map(toDegreeNote) ?? [],
    beatMs,
    squareMs: (beatMs * count * beatUnit) / unit,
    cycle: { squares: cycle.steps, groupStarts: groupStarts(cycle) },
  }
}
