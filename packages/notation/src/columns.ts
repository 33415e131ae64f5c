export const DEFAULT_STAFF_GUTTER = 128
export const DEFAULT_MIN_COLUMN = 36
/** The measures on screens of at most 480 px. */
export const NARROW_STAFF_GUTTER = 60
export const NARROW_STAFF_MIN_COLUMN = 15
/** What the grid leaves free at its right on narrow screens. */
export const NARROW_STAFF_INSET = 12

export interface ColumnGeometry {
  columns: number
  width: number
  columnWidth: number
  gutter: number
  columnLeft(column: number): number
  columnCenter(column: number): number
}

/** Where the steps lie, for the grid as for the staff under it. */
export function columnGeometry(
  availableWidth: number,
  wantedColumns: number,
  gutter: number = DEFAULT_STAFF_GUTTER,
  minColumn: number = DEFAULT_MIN_COLUMN,
): ColumnGeometry {
  const columns = Math.max(1, wantedColumns)
  const width = Math.max(availableWidth, gutter + columns * minColumn)
  const columnWidth = (width - gutter) / columns
  return {
    columns,
    width,
    columnWidth,
    gutter,
    columnLeft: (column) => gutter + column * columnWidth,
    columnCenter: (column) => gutter + (column + 0.5) * columnWidth,
  }
}
