/*
 * Thickness is painted: hard shadows in the plane of a piece's top, where its sides would be
 * seen. So a column of ten boards is one layer, and a slow tablet can move it. The stage gives
 * --fall-x and --fall-y, which are one pixel straight down on the screen.
 */

const GLUE = 1.4

function short(value: number): string {
  return `${Number(value.toFixed(1))}px`
}

function below(height: number, color: string, spread = 0): string {
  const down = (axis: string) => `calc(var(--fall-${axis}) * ${short(height)})`
  return `${down('x')} ${down('y')} 0 ${short(spread)} ${color}`
}

interface Boards {
  height: number
  /** How thick one board is. */
  board?: number
  /** Continues so far below the top. */
  from?: number
  /** How much narrower than the top. */
  inset?: number
  side?: string
  line?: string
}

/** The sides of a piece: light boards with a thin line of glue between them. */
export function paintedSides({
  height,
  board = 9,
  from = 0,
  inset = 0,
  side = 'var(--side)',
  line = 'var(--side-line)',
}: Boards): string {
  const boards = Math.max(1, Math.round(height / board))
  const thick = height / boards
  const steps = Math.ceil(thick / 6)
  return Array.from({ length: boards }, (_, index) => {
    const start = from + thick * index
    const wood = Array.from({ length: steps }, (_, step) =>
      below(start + ((thick - GLUE) * (step + 1)) / steps, side, -inset),
    )
    return [...wood, below(start + thick, line, -inset)].join()
  }).join()
}

/** The one shadow on the ground of a piece whose top is so high. */
export function castShadow(height: number, reach = 7): string {
  const away = (axis: string, far: number) =>
    `calc(var(--fall-${axis}) * ${short(height)} + ${short(far)})`
  return `${away('x', reach * 1.3)} ${away('y', reach)} ${short(reach)} -1px var(--g-cast)`
}
