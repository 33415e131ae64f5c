import { type DegreeNote, type PatternGame, totalLength } from '@tuvo/lessons'
import type { Slots } from '../../kit'

/** Repeats a cell until it fills so many places. */
export function repeatCell<Entry>(cell: readonly Entry[], places: number): Entry[] {
  return Array.from({ length: places }, (_, place) => cell[place % cell.length])
}

/** The gaps that break the pattern, by their numbers. */
export function wrongGaps({ cell = [], gaps = [] }: PatternGame, fills: Slots<number>): number[] {
  return [...gaps.keys()].filter(
    (gap) => fills[gap] !== undefined && fills[gap] !== cell[gaps[gap] % cell.length],
  )
}

/** Which rule a written cell breaks; nothing when it is right, or isn't finished. */
export function checkPatternDesign(
  { startOn, noRepeat }: Pick<PatternGame, 'startOn' | 'noRepeat'>,
  cell: Slots<number>,
): 'hintStart' | 'hintRepeat' | undefined {
  if (cell.includes(undefined)) return undefined
  if (startOn !== undefined && cell[0] !== startOn) return 'hintStart'
  const repeats = cell.some((degree, at) => degree === cell[(at + 1) % cell.length])
  return noRepeat && repeats ? 'hintRepeat' : undefined
}

/** The cell as a bass, over and over until the melody ends. */
export function bassLoop(
  cell: readonly number[],
  melody: readonly DegreeNote[],
  unit: number,
): DegreeNote[] {
  const total = totalLength([...melody])
  return Array.from({ length: Math.ceil(total / unit) }, (_, at) => ({
    d: cell[at % cell.length],
    len: Math.min(unit, total - at * unit),
  }))
}
