import { levelRows, type PitchRow, resolveScale } from '@tuvo/theory'
import { useMemo } from 'react'
import { rowForDegree } from './stones'

/** The level's stones in major and in minor, on one home. */
export function modeRows(level: string): { major: PitchRow[]; minor: PitchRow[] } {
  const major = levelRows(level, 'major')
  return { major, minor: levelRows(level, 'minor', major[0]?.p) }
}

/** What a stone sounds like when the tune is bright, and when it is sad. */
export function useModePitches(level: string) {
  return useMemo(() => {
    const { major, minor } = modeRows(level)
    return {
      majorOf: (degree: number) => rowForDegree(major, degree)?.p,
      minorOf: (degree: number) => rowForDegree(minor, degree)?.p,
      system: resolveScale('major').system,
    }
  }, [level])
}
