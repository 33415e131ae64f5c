import { FULL_CATALOG } from '@tuvo/theory'

export interface ScaleSuggestion {
  scaleId: string
  /** 60 to 71. */
  tonic: number
  /** The share of the notes that lie on the scale. */
  overlap: number
  total: number
}

const MIDDLE_C = 60
const offsets = Array.from({ length: 12 }, (_, offset) => offset)

/** The scale and home note on which most of the MIDI keys lie. */
export function suggestScale(keys: readonly number[]): ScaleSuggestion {
  const countOf = offsets.map((pitchClass) => keys.filter((key) => key % 12 === pitchClass).length)
  const total = keys.length

  let best: ScaleSuggestion = { scaleId: 'major', tonic: MIDDLE_C, overlap: 0, total }
  for (const { id, system, degrees } of FULL_CATALOG.scales)
    for (const offset of system === 'edo12' ? offsets : []) {
      const fitting = degrees.reduce((sum, degree) => sum + countOf[(offset + degree) % 12]!, 0)
      const overlap = total > 0 ? fitting / total : 0
      if (overlap > best.overlap) best = { scaleId: id, tonic: MIDDLE_C + offset, overlap, total }
    }
  return best
}
