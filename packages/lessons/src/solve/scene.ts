import { cycleById, groupStarts } from '@tuvo/theory'
import type { GameSpec } from '../games'
import { type DegreeNote, toDegreeNote } from '../games/kit'
import { type LessonPack, levelDegrees, type TaskStep } from '../pack'

export type Game<Kind extends GameSpec['kind']> = Extract<GameSpec, { kind: Kind }>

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
