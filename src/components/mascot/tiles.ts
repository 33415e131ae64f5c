/** The mascot as nine flat tiles, each in the colour of a degree. */
export interface MascotPart {
  key: string
  degree: number
  x: number
  y: number
  w: number
  h: number
  /** The corner radius. */
  rx: number
  /** Degrees about the tile's middle, clockwise. */
  rotate: number
  /** Where the degree's number stands, and how large it is. */
  label?: { x: number; y: number; size: number }
}

export const MASCOT_VIEW = { width: 200, height: 214 }

type Row = [
  key: string,
  degree: number,
  x: number,
  y: number,
  w: number,
  h: number,
  rx: number,
  rotate: number,
  label?: [x: number, y: number, size: number],
]

// Later tiles cover earlier ones.
const rows: Row[] = [
  ['leg-left', 5, 56, 158, 40, 48, 13, 4, [76, 188, 17]],
  ['leg-right', 7, 104, 158, 40, 48, 13, -4, [124, 188, 17]],
  ['arm-left-upper', 3, 34, 78, 30, 32, 10, 35, [49, 100, 15]],
  ['arm-left-lower', 3, 14, 104, 32, 34, 11, 35],
  ['arm-right-upper', 4, 136, 78, 30, 32, 10, -35, [151, 100, 15]],
  ['arm-right-lower', 4, 154, 104, 32, 34, 11, -35],
  ['belly', 2, 64, 125, 72, 36, 15, 0, [100, 149, 18]],
  ['chest', 1, 64, 72, 72, 51, 15, 0, [100, 105, 22]],
  ['head', 6, 68, 12, 64, 58, 14, -5, [82, 29, 13]],
]

export const MASCOT_PARTS: readonly MascotPart[] = rows.map(
  ([key, degree, x, y, w, h, rx, rotate, label]) => ({
    ...{ key, degree, x, y, w, h, rx, rotate },
    label: label && { x: label[0], y: label[1], size: label[2] },
  }),
)

export const MASCOT_DEGREES = [1, 2, 3, 4, 5, 6, 7] as const
