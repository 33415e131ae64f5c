import { Cut } from '@tuvo/ui/drawing/cut'
import { boxPath } from '@tuvo/ui/drawing/games'
import type { Register } from './rules'

const SQUARE = 19
const COLUMNS = 5

interface EchoSignProps {
  /** How many stones later the lower row begins. */
  late: number
  /** The row that the question is about; without it both are painted. */
  row?: Register
}

/** Two rows of stones, one later than the other. */
export function EchoSign({ late, row }: EchoSignProps) {
  const stones = (from: number, y: number, paint: string) =>
    Array.from({ length: COLUMNS - from }, (_, index) => (
      <Cut
        key={index}
        d={boxPath((from + index) * SQUARE - 47, y, SQUARE - 5, 24, 5)}
        paint={paint}
        height={4}
        rim={3}
        hasShadow={false}
      />
    ))
  return (
    <svg className="g-sign" viewBox="-50 -50 100 100" aria-hidden="true">
      <g opacity={row === 'low' ? 0.25 : 1}>{stones(0, -36, 'var(--g-sky)')}</g>
      <g opacity={row === 'high' ? 0.25 : 1}>{stones(late, 8, 'var(--g-honey)')}</g>
    </svg>
  )
}
