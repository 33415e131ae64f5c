import { type PieceTime, parseStepValue, type StepValue, type Tempo } from '@tuvo/theory'

/** "1/16" → 0.0625 */
export function stepValueFraction(value: StepValue): number {
  const [count, unit] = parseStepValue(value)
  return count / unit
}

/** The seconds of one step, of a piece or of a step value at a tempo. */
export function stepSecondsFor(piece: { time: PieceTime }): number
export function stepSecondsFor(stepValue: StepValue, tempo: Tempo): number
export function stepSecondsFor(given: { time: PieceTime } | StepValue, tempo?: Tempo): number {
  if (typeof given !== 'string') return stepSecondsFor(given.time.stepValue, given.time.tempo)
  if (!tempo) throw new Error('Tempo required when passing stepValue to stepSecondsFor')
  return ((60 / tempo.bpm) * stepValueFraction(given)) / stepValueFraction(tempo.per)
}
