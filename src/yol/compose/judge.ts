import type { Piece } from '@tuvo/kiremo'
import type { GridCheck } from '@tuvo/lessons'
import { levelRows } from '@tuvo/theory'
import { melodyDegrees, rhythmFacts } from './melody'
import { checkComposition, type MissingRule } from './rules'

export const melodyOf = ({ sections, current }: Piece) => sections[current]?.melody ?? []

/** The first rule that the open section of a piece breaks. */
export function missingIn(piece: Piece, check: GridCheck): MissingRule | undefined {
  const { level, scaleId, tonic, time } = piece
  const degrees = melodyDegrees(melodyOf(piece), levelRows(level, scaleId, tonic))
  return checkComposition(degrees, check, rhythmFacts(melodyOf(piece), time.cycleSteps)).missing
}
