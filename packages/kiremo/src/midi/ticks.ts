import { parseStepValue, type StepValue } from '@tuvo/theory'

/** Ticks of a quarter note in the files we write. */
export const TICKS_PER_QUARTER = 480

export function midiTicksPerStep(stepValue: StepValue): number {
  const [numerator, denominator] = parseStepValue(stepValue)
  return (TICKS_PER_QUARTER * 4 * numerator) / denominator
}
