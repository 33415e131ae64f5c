import { pitchSystemById } from './catalog'
import type { CatalogPitchSystem } from './types'

/** Hertz of any whole or fractional pitch. */
export function frequencyOf(p: number, system: string | CatalogPitchSystem): number {
  const { octave, refP, refHz } = pitchSystemById(system)
  return refHz * 2 ** ((p - refP) / octave)
}
