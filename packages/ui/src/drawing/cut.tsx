export const BIRCH = 'var(--g-birch)'
export const BIRCH_SIDE = 'var(--g-birch-side)'
export const BIRCH_LINE = 'var(--g-birch-line)'

interface CutProps {
  /** The outline, as path data. */
  d: string
  paint?: string
  /** How thick the plywood is. */
  height?: number
  /** The unpainted birch round the paint. */
  rim?: number
  /** Off for a piece that stands on another one. */
  hasShadow?: boolean
}

/** The plywood layers below the face, from the lowest up: how far down, and their colour. */
function edgeLayers(height: number): [drop: number, color: string][] {
  const outer: [number, string][] = [
    [height, BIRCH_LINE],
    [height - 1.1, BIRCH_SIDE],
  ]
  if (height <= 3.5) return outer
  return [...outer, [height * 0.55, BIRCH_LINE], [height * 0.55 - 1, BIRCH_SIDE]]
}

/** Saws any outline out of plywood: its shadow, the layered edge, a birch rim, a painted face. */
export function Cut({ d, paint = BIRCH, height = 5, rim = 4, hasShadow = true }: CutProps) {
  return (
    <g strokeWidth={rim} strokeLinejoin="round">
      {hasShadow && (
        <path
          className="g-shade"
          d={d}
          transform={`translate(${round(height * 1.1)} ${round(height * 1.7)})`}
        />
      )}
      {edgeLayers(height).map(([drop, color]) => (
        <path
          key={drop}
          d={d}
          transform={`translate(0 ${round(drop)})`}
          fill={color}
          stroke={color}
        />
      ))}
      <path d={d} fill={paint} stroke={BIRCH} />
    </g>
  )
}

/** A number as short as a drawing needs it. */
export function round(value: number): number {
  return Number(value.toFixed(2))
}

/** A star of the given outer radius that stands on y 0, or floats `up` above it. */
export function starPath(radius: number, up = 0): string {
  const corners = Array.from({ length: 10 }, (_, index) => {
    const angle = (index * Math.PI) / 5
    const reach = index % 2 ? radius * 0.5 : radius
    const x = round(reach * Math.sin(angle))
    const y = round(up - radius * 0.81 - reach * Math.cos(angle))
    return `${x} ${y}`
  })
  return `M${corners.join('L')}Z`
}
