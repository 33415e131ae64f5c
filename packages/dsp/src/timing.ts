import type { PieceTime, StepValue, Tempo } from '@tuvo/theory'

const FRACTIONS: Record<StepValue, number> = {
  '1/4': 0.25,
  '1/8': 0.125,
  '1/16': 0.0625,
  '1/12': 1 / 12,
  '1/24': 1 / 24,
}

export function stepValueFraction(value: StepValue): number {
  return FRACTIONS[value]
}

/** The seconds of one step, of a piece or of a step value at a tempo. */
export function stepSecondsFor(piece: { time: PieceTime }): number
export function stepSecondsFor(stepValue: StepValue, tempo: Tempo): number
export function stepSecondsFor(given: { time: PieceTime } | StepValue, tempo?: Tempo): number {
  if (typeof given !== 'string') return stepSecondsFor(given.time.stepValue, given.time.tempo)
  if (!tempo) throw new Error('Tempo required when passing stepValue to stepSecondsFor')
  return ((60 / tempo.bpm) * stepValueFraction(given)) / stepValueFraction(tempo.per)
}
