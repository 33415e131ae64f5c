import { stepSecondsFor } from '@tuvo/dsp'
import { type CatalogCycle, timeOfCycle } from '@tuvo/theory'

export function stepSeconds(cycle: CatalogCycle, bpm = cycle.defaultBpm): number {
  const { stepValue, tempo } = timeOfCycle(cycle.id)
  return stepSecondsFor(stepValue, { ...tempo, bpm })
}
