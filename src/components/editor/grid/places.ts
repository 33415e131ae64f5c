import type { PitchRow } from '@tuvo/theory'

/** One cell of the grid: a pitch at a step. */
export interface GridPlace {
  p: number
  step: number
}

type Box = Pick<DOMRect, 'left' | 'top' | 'width' | 'height'>

const FINGERTIP_PX = 24

/**
 * The cell under a point; null beside the cells. If columns are narrower than a fingertip, a wanted
 * one also takes the near half of its neighbours.
 */
export function placeAt(
  x: number,
  y: number,
  cells: Box,
  rows: readonly PitchRow[],
  steps: number,
  wanted: readonly number[] = [],
): GridPlace | null {
  const column = ((x - cells.left) / cells.width) * steps
  const isNarrow = cells.width / steps < FINGERTIP_PX
  const meant = isNarrow && wanted.find((step) => column >= step - 0.5 && column < step + 1.5)
  const step = typeof meant === 'number' ? meant : Math.floor(column)
  const row = rows[Math.floor(((y - cells.top) / cells.height) * rows.length)]
  return row && column >= 0 && column < steps ? { p: row.p, step } : null
}

/** How many steps a note spans that was placed at `step` and is pulled to `x`; never less than one. */
export function lengthTo(x: number, step: number, cells: Box, steps: number): number {
  const stepWidth = cells.width / steps
  return Math.max(1, Math.floor((x - cells.left) / stepWidth) - step + 1)
}

/** The cell with the keyboard's focus: the lowest row's first, until the child moves it. */
export function focusedPlace(
  moved: GridPlace | null,
  rows: readonly PitchRow[],
  steps: number,
): GridPlace | null {
  const isThere = moved && moved.step < steps && rows.some(({ p }) => p === moved.p)
  const lowest = rows[rows.length - 1]
  return isThere ? moved : lowest ? { p: lowest.p, step: 0 } : null
}

const moves = new Map([
  ['ArrowLeft', { steps: -1, rows: 0 }],
  ['ArrowRight', { steps: 1, rows: 0 }],
  ['ArrowUp', { steps: 0, rows: -1 }],
  ['ArrowDown', { steps: 0, rows: 1 }],
])

/** Where an arrow key leads: round the cycle sideways, up and down as far as there are rows. */
export function movedPlace(
  key: string,
  { p, step }: GridPlace,
  rows: readonly PitchRow[],
  steps: number,
): GridPlace | null {
  const move = moves.get(key)
  if (!move) return null
  const row = rows.findIndex((each) => each.p === p) + move.rows
  return { p: rows[row]?.p ?? p, step: (step + move.steps + steps) % steps }
}
