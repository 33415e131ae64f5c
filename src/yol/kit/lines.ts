/** A point of a drawn line: 0 to 1, from the left and from the top. */
export interface LinePoint {
  x: number
  y: number
}

export interface LineHeights {
  /** The column in which the line begins. */
  first: number
  /** For each column of the line how high it lies there: 0 at the bottom, 1 at the top. */
  heights: number[]
}

/** Reads a line column by column; where a fast finger left columns out it is straight. */
export function readLine(line: readonly LinePoint[], columns: number): LineHeights {
  const found = new Map<number, number[]>()
  for (const { x, y } of line) {
    const column = Math.min(columns - 1, Math.max(0, Math.floor(x * columns)))
    found.set(column, [...(found.get(column) ?? []), 1 - Math.min(1, Math.max(0, y))])
  }
  const drawn = [...found.keys()].sort((a, b) => a - b)
  const meanAt = (column: number) => {
    const all = found.get(column) ?? []
    return all.reduce((sum, height) => sum + height, 0) / all.length
  }
  const heights = drawn.flatMap((column, index) => {
    const before = drawn[index - 1] ?? column - 1
    const from = index === 0 ? meanAt(column) : meanAt(before)
    const rise = (meanAt(column) - from) / (column - before)
    return Array.from({ length: column - before }, (_, step) => from + rise * (step + 1))
  })
  return { first: drawn[0] ?? 0, heights }
}
