import { levelRows } from './rows'
import { pitchOfDegree, tonicOf } from './scales'
import type { CatalogLevel, CatalogScale, PadCell, PadLayout } from './types'

/** In the order in which the pad view offers them. */
export const PAD_LAYOUTS = ['single', 'grid4', 'grid8'] as const satisfies PadLayout[]
export const GRID_SIZES = { grid4: 4, grid8: 8 } as const
/** Scale steps from one grid row to the next. */
export const GRID_ROW_SHIFT = 3
/** The i-th key plays the i-th pad of the single row or of a grid's bottom row. */
export const PAD_KEYS = ['a', 's', 'd', 'f', 'g', 'h', 'j', 'k'] as const

function singleRow(level: CatalogLevel, scale: CatalogScale, tonic: number): PadCell[] {
  if (level.rows.mode === 'all-steps')
    throw new RangeError('tek sıra pad düzeni tam koma görünümünde yok')
  return levelRows(level, scale, tonic).map(({ degree, octave, p }, col) => ({
    row: 0,
    col,
    degree: degree ?? 1,
    octave,
    p,
  }))
}

function gridCell(size: number, place: number, scale: CatalogScale, tonic: number): PadCell {
  const row = Math.floor(place / size)
  const col = place % size
  const index = GRID_ROW_SHIFT * row + col
  const degree = (index % scale.degrees.length) + 1
  const octave = Math.floor(index / scale.degrees.length)
  return { row, col, degree, octave, p: pitchOfDegree(degree, octave, scale, tonic) }
}

export function padLayoutCells(
  layout: PadLayout,
  level: CatalogLevel,
  scale: CatalogScale,
  tonic?: number | null,
): PadCell[] {
  const home = tonic ?? tonicOf(scale)
  if (layout === 'single') return singleRow(level, scale, home)
  const size = GRID_SIZES[layout]
  return Array.from({ length: size * size }, (_, place) => gridCell(size, place, scale, home))
}

/** The highest-sounding row first, as it is seen. */
export function orderPadCells(cells: readonly PadCell[]): PadCell[] {
  return [...cells].sort((a, b) => b.row - a.row || a.col - b.col)
}
