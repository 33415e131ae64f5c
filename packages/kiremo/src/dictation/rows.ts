import { levelRows, type PitchRow } from '@tuvo/theory'

export type DegreeRow = Pick<PitchRow, 'octave' | 'p'> & { degree: number }

/** The rows a question may use: every degree once, without the home note an octave up. */
export function degreeRows(level: string, scaleId: string, tonic?: number): DegreeRow[] {
  return levelRows(level, scaleId, tonic).flatMap(({ degree, octave, p }) =>
    degree === null || (degree === 1 && octave > 0) ? [] : [{ degree, octave, p }],
  )
}

export function homeRow(rows: readonly DegreeRow[]): DegreeRow {
  const home = rows.find((row) => row.degree === 1 && row.octave === 0)
  if (!home) throw new RangeError('Basamakta ev sesi satırı yok')
  return home
}
