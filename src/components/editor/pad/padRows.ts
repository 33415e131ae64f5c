import type { Piece } from '@tuvo/kiremo'
import {
  DEFAULT_CATALOG,
  levelRows,
  orderPadCells,
  PAD_KEYS,
  type PadLayout,
  type PitchRow,
  padLayoutCells,
} from '@tuvo/theory'

export type PadPlace = Pick<PitchRow, 'degree' | 'octave' | 'p'>

type Played = Pick<Piece, 'level' | 'scaleId' | 'tonic'>

function squareRows(layout: PadLayout, { level, scaleId, tonic }: Played): PadPlace[][] | null {
  const levelRow = DEFAULT_CATALOG.levels.find(({ id }) => id === level)
  const scale = DEFAULT_CATALOG.scales.find(({ id }) => id === scaleId)
  if (layout === 'single' || !levelRow || !scale?.degrees.length) return null
  const cells = orderPadCells(padLayoutCells(layout, levelRow, scale, tonic))
  const rowNumbers = [...new Set(cells.map(({ row }) => row))]
  return rowNumbers.map((number) => cells.filter(({ row }) => row === number))
}

/** The pads as they are seen, the highest row first; one row where the layout can't be had. */
export function padRows(layout: PadLayout, piece: Played): PadPlace[][] {
  return squareRows(layout, piece) ?? [levelRows(piece.level, piece.scaleId, piece.tonic)]
}

/** The pitches that the keyboard plays: those of the lowest row, from the left. */
export function keyedPitches(rows: readonly PadPlace[][]): number[] {
  return rows[rows.length - 1].slice(0, PAD_KEYS.length).map(({ p }) => p)
}
