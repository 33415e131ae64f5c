import { Cut, round } from '@tuvo/ui/drawing/cut'
import { floorPointOnScreen } from '../../dunya'
import type { StagePlan } from './rules'

const COATS = ['var(--g-sky)', 'var(--g-leaf)', 'var(--g-rock)', '#7d93c9', 'var(--g-leaf-2)']
const HAIR = ['var(--g-door)', '#3a3470', '#6b5a86']

/** The audience from behind: the nearest of all, so it is drawn flat over the stage. */
export function Crowd({ plan: { floor, pan } }: { plan: StagePlan }) {
  const seats = [0, 1].flatMap((row) =>
    Array.from({ length: 7 + row }, (_, seat) => {
      const place = (seat + row / 2) / (7 + row)
      const { x, y } = floorPointOnScreen(
        { x: floor.x + 30 + place * (floor.w - 60), y: floor.y + floor.d + 24 * (row + 1) },
        pan,
      )
      return { row, seat, x, y: y - (seat % 3) * 4 }
    }),
  )
  return (
    <svg className="stage-crowd" viewBox="0 0 706 486" aria-hidden="true">
      {seats.map(({ row, seat, x, y }) => (
        <g
          key={`${row} ${seat}`}
          transform={`translate(${round(x)} ${round(y)}) scale(${row ? 0.94 : 0.84})`}
        >
          <Cut
            d="M-19 30V2Q-19 -13 -5 -13H5Q19 -13 19 2V30Z"
            paint={COATS[(seat * 2 + row) % COATS.length]}
            height={4}
            hasShadow={false}
          />
          <Cut
            d="M0 -41A15 15.5 0 1 1 0 -10A15 15.5 0 1 1 0 -41Z"
            paint={HAIR[(seat + row) % HAIR.length]}
            height={2}
            hasShadow={false}
          />
        </g>
      ))}
    </svg>
  )
}
