/*
 * Builds the path data and painted lines that the other drawings share. `Rod` stacks three
 * `Stroke`s along one path.
 */
import { BIRCH, BIRCH_LINE } from '../cut'

export const SHEET_INK = 'var(--g-sheet-ink)'

/**
 * The corners aren't limited: keep `radius` within half the shorter side, or the straight parts
 * run backwards. A box at x -17, 34 wide with radius 4, has its top edge from -13 to 13.
 */
export function boxPath(x: number, y: number, width: number, height: number, radius = 6): string {
  const corner = (dx: number, dy: number) => `a${radius} ${radius} 0 0 1 ${dx} ${dy}`
  return [
    `M${x + radius} ${y}H${x + width - radius}${corner(radius, radius)}`,
    `V${y + height - radius}${corner(-radius, radius)}H${x + radius}${corner(-radius, -radius)}`,
    `V${y + radius}${corner(radius, -radius)}Z`,
  ].join('')
}

/**
 * Two half circles are needed, because an arc that ends where it starts draws nothing.
 */
export function discPath(x: number, y: number, radius: number): string {
  const half = (end: number) => `A${radius} ${radius} 0 1 1 ${x} ${end}`
  return `M${x} ${y - radius}${half(y + radius)}${half(y - radius)}Z`
}

interface StrokeProps {
  d: string
  width?: number
  color?: string
}

/** A painted line with round ends. */
export function Stroke({ d, width = 3, color = SHEET_INK }: StrokeProps) {
  return (
    <path
      d={d}
      fill="none"
      stroke={color}
      strokeWidth={width}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  )
}

/** An arm, a leg or a stick: a bent round rod with a birch rim. */
export function Rod({ d, width = 4, color = SHEET_INK }: StrokeProps) {
  // From the lowest up: a dark edge moved down by 1.4, the birch, the paint. The 3 extra units
  // leave a rim of 1.5 on either side.
  return (
    <>
      <g transform="translate(0 1.4)">
        <Stroke d={d} width={width + 3} color={BIRCH_LINE} />
      </g>
      <Stroke d={d} width={width + 3} color={BIRCH} />
      <Stroke d={d} width={width} color={color} />
    </>
  )
}
