/*
 * Finds the simplest level that fits some music and counts the melody notes a level cannot show.
 * `inferLevel` rules out levels step by step, from pitch system and scale to range and cycle, so
 * the order of its returns matters.
 */
import {
  degreeOfPitch,
  type LevelId,
  levelRows,
  type PitchSystemId,
  resolveScale,
  type ScaleId,
} from '@tuvo/theory'
import { SECTION_LETTERS } from './sections'
import type { Piece, PieceNote } from './types'

const plainScales: string[] = ['major', 'minor', 'harmonic-minor'] satisfies ScaleId[]

/** The simplest level that shows this music, for a piece that comes without one. */
export function inferLevel(
  pitchSystem: PitchSystemId,
  scaleId: string,
  tonic: number,
  cycleSteps: number,
  notes: readonly Pick<PieceNote, 'p'>[],
): LevelId {
  const scale = resolveScale(scaleId)
  const places = notes.map((note) => degreeOfPitch(note.p, scale, tonic))
  // An empty list counts as on the scale, so a piece without notes is judged by scale and cycle
  // alone.
  const isOnScale = places.every((place) => place.inScale)
  if (pitchSystem !== 'edo12') return isOnScale ? 'kopru' : 'tamkoma'
  if (!plainScales.includes(scale.id)) return 'kopru'
  if (scale.id === 'harmonic-minor' || !isOnScale) return 'ravelo'
  const isWithinFive = places.every((place) => place.octave === 0 && place.degree <= 5)
  if (!isWithinFive || ![8, 9, 16].includes(cycleSteps)) return 'ravelo'
  const needsSecondOrFourth = places.some((place) => place.degree === 2 || place.degree === 4)
  // In 8 steps, degrees 1, 3 and 5 alone give 'kutu'; a single second or fourth makes it 'satir'.
  return cycleSteps !== 8 || needsSecondOrFourth ? 'satir' : 'kutu'
}

/** How many melody notes lie on no row of the piece's level. */
export function countHiddenNotes(piece: Piece): number {
  const shown = new Set(levelRows(piece.level, piece.scaleId, piece.tonic).map((row) => row.p))
  return SECTION_LETTERS.flatMap((letter) => piece.sections[letter]?.melody ?? []).filter(
    (note) => !shown.has(note.p),
  ).length
}
