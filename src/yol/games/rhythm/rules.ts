import type { TimedDegree } from '../../kit'

/** A block of a rhythm, or a rest, in grid squares. */
export interface RhythmCell {
  from: number
  len: number
  isRest: boolean
}

export function rhythmCells(pattern: readonly number[]): RhythmCell[] {
  let from = 0
  return pattern.map((length) => {
    const cell = { from, len: Math.abs(length), isRest: length < 0 }
    from += cell.len
    return cell
  })
}

/** When to tap. A rhythm has one colour: every touch can meet every block. */
export const rhythmTargets = (cells: readonly RhythmCell[], squareSec: number): TimedDegree[] =>
  cells
    .filter(({ isRest }) => !isRest)
    .map(({ from }) => ({ ms: Math.round(from * squareSec * 1000), d: 1 }))
