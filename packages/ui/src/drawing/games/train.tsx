import { BIRCH, BIRCH_LINE, BIRCH_SIDE, Cut } from '../cut'
import { boxPath, discPath, Stroke } from './shapes'

/** How wide a wagon is for each of its squares; trains are 88 high. */
export const WAGON_SQUARE = 44

const flat = { hasShadow: false }

export function Wheel({ x, y, radius }: { x: number; y: number; radius: number }) {
  return (
    <>
      <circle cx={x} cy={y + 2} r={radius} fill={BIRCH_LINE} />
      <circle cx={x} cy={y} r={radius} fill={BIRCH} />
      <circle cx={x} cy={y} r={radius * 0.62} fill={BIRCH_SIDE} />
      <circle cx={x} cy={y} r={radius * 0.28} fill={BIRCH_LINE} />
    </>
  )
}

/** The engine of a train that drives to the right; 100 wide. */
export function TrainEngine({ isDriving = false }: { isDriving?: boolean }) {
  return (
    <>
      {isDriving &&
        [0, 1, 2].map((puff) => (
          <g key={puff} className="train-smoke" style={{ animationDelay: `${520 * puff}ms` }}>
            <Cut d={discPath(74, 4, 9)} paint="var(--g-wall)" height={2} rim={2.5} {...flat} />
          </g>
        ))}
      <Cut d="M69 38L66 18H82L79 38Z" height={4} />
      <Cut d="M40 34H80Q92 34 92 48V62H40Z" paint="var(--g-leaf)" />
      <Cut d={boxPath(8, 14, 34, 48, 4)} paint="var(--g-sky)" {...flat} />
      <Cut d={boxPath(2, 8, 46, 8, 4)} height={3} {...flat} />
      <path d={boxPath(15, 23, 19, 17, 4)} fill="var(--g-window)" />
      <Cut d="M82 64H94L102 77H82Z" paint={BIRCH_SIDE} height={2} rim={3} {...flat} />
      <Cut d={boxPath(4, 60, 86, 8, 3)} height={3} {...flat} />
      <Stroke d="M52 36V59M66 36V59" color={BIRCH} />
      <circle cx={90} cy={45} r={4.5} fill="var(--g-window)" />
      <Wheel x={22} y={72} radius={11} />
      <Wheel x={50} y={74} radius={9} />
      <Wheel x={74} y={74} radius={9} />
    </>
  )
}

/** The engine of a train that drives to the left, with the hook for its first wagon. */
export function LeftEngine({ isDriving }: { isDriving?: boolean }) {
  return (
    <>
      <Stroke d="M95 64H107" width={4} color={BIRCH_LINE} />
      <g transform="translate(101 0) scale(-1 1)">
        <TrainEngine isDriving={isDriving} />
      </g>
    </>
  )
}

interface TrainWagonProps {
  squares: number
  /** The colour of its load; an empty wagon has none. */
  paint?: string
  /** What stands on the load. */
  label?: string | number
  ink?: string
}

/** A wagon as long as its note. */
export function TrainWagon({ squares, paint, label, ink }: TrainWagonProps) {
  const width = squares * WAGON_SQUARE
  const wheels = squares > 1 ? [18, width - 20] : [13, width - 15]
  return (
    <>
      <Stroke d={`M${width - 6} 64H${width + 6}`} width={4} color={BIRCH_LINE} />
      {paint ? (
        <Cut d={boxPath(6, 24, width - 14, 34, 7)} paint={paint} />
      ) : (
        <Cut d={`M6 60V48M${width - 8} 60V48`} height={2} rim={5} {...flat} />
      )}
      {label !== undefined && (
        <text
          x={width / 2 - 1}
          y={50}
          textAnchor="middle"
          fill={ink}
          style={{ font: '600 25px var(--g-display)' }}
        >
          {label}
        </text>
      )}
      <Cut d={boxPath(4, 59, width - 10, 8, 3)} height={4} hasShadow={!paint} />
      {wheels.map((x) => (
        <Wheel key={x} x={x} y={75} radius={squares > 1 ? 8 : 7.5} />
      ))}
    </>
  )
}
