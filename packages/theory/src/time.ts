/*
 * Converts between catalogue cycles, piece times and the snake case records of piece files.
 * `timeOfCycle` turns a cycle into a piece time and `cycleIdOfTime` finds the cycle again; tempo
 * and swing play no part in that search.
 */
import { cycleById, FULL_CATALOG } from './catalog'
import type { CatalogCycle, PieceTime, StepValue, TimeSignature } from './types'

/** The time record of a piece file. */
interface FileTime {
  step_value: string
  cycle_steps: number
}

/** "1/16" → [1, 16] */
export function parseStepValue(text: string): [number, number] {
  // Text without a slash counts quarters: "1" gives [1, 4].
  const [count, unit = 4] = text.split('/').map(Number)
  return [count, unit]
}

export function timeSignatureOf(
  time: CatalogCycle | Pick<PieceTime, 'stepValue' | 'cycleSteps'> | FileTime,
): TimeSignature {
  // Must come first: a cycle also has `stepValue`, but as a pair of numbers that `parseStepValue`
  // can't split.
  if ('meter' in time) return { num: time.meter[0], den: time.meter[1] }
  const [stepValue, steps] =
    'stepValue' in time ? [time.stepValue, time.cycleSteps] : [time.step_value, time.cycle_steps]
  const [count, unit] = parseStepValue(stepValue)
  // Whole quarters are written over 4: 12 sixteenths give 3/4, while 14 stay 14/16.
  if (unit === 16 && steps % 4 === 0) return { num: (steps * count) / 4, den: 4 }
  if (unit === 8 && steps === 8) return { num: 4, den: 4 }
  return { num: steps * count, den: unit }
}

/** The step at which each beat group begins. */
export function groupStarts({ grouping }: { grouping: readonly number[] }): number[] {
  // Each start is the sum of the groups before it: [2, 2, 3] gives [0, 2, 4].
  return grouping.map((_, i) => grouping.slice(0, i).reduce((sum, group) => sum + group, 0))
}

function stepValueOf(cycle: CatalogCycle): StepValue {
  return cycle.stepValue.join('/') as StepValue
}

export function cycleIdOfTime(
  time: Pick<PieceTime, 'stepValue' | 'cycleSteps' | 'grouping'>,
): string | null {
  const match = FULL_CATALOG.cycles.find(
    (cycle) =>
      cycle.status !== 'todo' &&
      cycle.steps === time.cycleSteps &&
      stepValueOf(cycle) === time.stepValue &&
      cycle.grouping.join() === time.grouping.join(),
  )
  return match?.id ?? null
}

export function timeOfCycle(id: string): PieceTime {
  const cycle = cycleById(id)
  // The grouping is copied, so changing the result leaves the catalogue's row alone.
  return {
    stepValue: stepValueOf(cycle),
    cycleSteps: cycle.steps,
    grouping: [...cycle.grouping],
    tempo: { bpm: cycle.defaultBpm, per: cycle.tempoUnit === 'quarter' ? '1/4' : '1/8' },
    swing: 0,
  }
}
