/** A beat that was tapped or missed; a rest that was kept or broken. */
export type FreezeCell = 'ok' | 'miss' | 'oops' | 'quiet'

export interface FreezeGrade {
  cells: FreezeCell[]
  /** How much of the beats was tapped, and of the rests kept: 0 to 1. */
  tapShare: number
  restShare: number
}

const shareOf = (cells: readonly FreezeCell[], good: FreezeCell, bad: FreezeCell) => {
  const right = cells.filter((cell) => cell === good).length
  const all = right + cells.filter((cell) => cell === bad).length
  return all === 0 ? 1 : right / all
}

/** Grades each cell by the touches near its beat; a touch between two beats counts for nothing. */
export function gradeFreezeTaps(
  pattern: readonly number[],
  tapsMs: readonly number[],
  beatMs: number,
  windowMs: number,
): FreezeGrade {
  const tapped = new Set(
    tapsMs.flatMap((ms) => {
      const cell = Math.round(ms / beatMs)
      return Math.abs(ms - cell * beatMs) <= windowMs ? [cell] : []
    }),
  )
  const cells = pattern.map((isBeat, index): FreezeCell => {
    if (isBeat) return tapped.has(index) ? 'ok' : 'miss'
    return tapped.has(index) ? 'oops' : 'quiet'
  })
  return {
    cells,
    tapShare: shareOf(cells, 'ok', 'miss'),
    restShare: shareOf(cells, 'quiet', 'oops'),
  }
}

export const isFreezePassed = ({ tapShare, restShare }: FreezeGrade, minShare: number) =>
  tapShare >= minShare && restShare >= minShare
