import { type LevelId, levelById } from '@tuvo/theory'

const SCALE_DEGREES = [1, 2, 3, 4, 5, 6, 7, 8]

/** The degrees that packs and games of a level may use; 8 is the upper home. */
export function levelDegrees(level: LevelId): number[] {
  const { rows } = levelById(level)
  if (rows.mode !== 'degrees') return SCALE_DEGREES
  return rows.upper ? [...rows.degrees, 8] : rows.degrees
}
