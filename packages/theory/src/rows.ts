/*
 * Works out which pitches a level shows for a scale. Depending on the level's mode, these are all
 * steps of one octave, all degrees of the scale, or the level's own choice of degrees, the last
 * two with the upper tonic on request.
 */
import { levelById } from './catalog'
import { degreeOfPitch, demandDegrees, pitchOfDegree, resolveScale, tonicOf } from './scales'
import type { CatalogLevel, CatalogScale, PitchRow, ScaleLike } from './types'

/**
 * Covers one octave without the upper tonic: rast gives 53 rows, 0 to 52.
 */
function everyStep(scale: CatalogScale, tonic: number): PitchRow[] {
  return Array.from({ length: scale.octave }, (_, step) => {
    const p = tonic + step
    const { degree, inScale } = degreeOfPitch(p, scale, tonic)
    return { degree: inScale ? degree : null, octave: 0, p, inScale }
  })
}

/** The pitches a level shows, from low to high. */
export function levelRows(
  level: string | CatalogLevel,
  scale: ScaleLike,
  tonic?: number | null,
): PitchRow[] {
  const { rows } = levelById(level)
  const row = resolveScale(scale)
  // Without this check a level such as kutu, which has no upper tonic, would return an empty list
  // for a scale without degrees.
  demandDegrees(row)
  // Read from the scale as given, since resolving a description to a catalogue row loses its own
  // tonic.
  const home = tonic ?? tonicOf(scale)
  if (rows.mode === 'all-steps') return everyStep(row, home)

  const scaleDegrees = row.degrees.map((_, i) => i + 1)
  const shown =
    rows.mode === 'scale'
      ? scaleDegrees
      : rows.degrees.filter((degree) => degree <= scaleDegrees.length)
  const places = shown.map((degree) => ({ degree, octave: 0 }))
  if (rows.upper) places.push({ degree: 1, octave: 1 })
  return places.map(({ degree, octave }) => ({
    degree,
    octave,
    p: pitchOfDegree(degree, octave, row, home),
    inScale: true,
  }))
}
