import { BIRCH, BIRCH_LINE, BIRCH_SIDE, round } from '../cut'

interface StripProps {
  /** The line that the strip follows, as path data. */
  d: string
  width?: number
  paint?: string
  height?: number
  rim?: number
}

/** A painted strip of plywood: what `Cut` is for outlines, for lines. */
export function Strip({
  d,
  width = 12,
  paint = 'currentColor',
  height = 5,
  rim = 3.5,
}: StripProps) {
  const outer = width + 2 * rim
  const thin: [number, string][] = [
    [height, BIRCH_LINE],
    [height - 1.2, BIRCH_SIDE],
  ]
  const layers: [number, string][] =
    height <= 3.5 ? thin : [...thin, [height * 0.55, BIRCH_LINE], [height * 0.55 - 1, BIRCH_SIDE]]
  return (
    <g fill="none" strokeLinecap="round" strokeLinejoin="round">
      {layers.map(([drop, color]) => (
        <path
          key={drop}
          d={d}
          transform={`translate(0 ${round(drop)})`}
          stroke={color}
          strokeWidth={outer}
        />
      ))}
      <path d={d} stroke={BIRCH} strokeWidth={outer} />
      <path d={d} stroke={paint} strokeWidth={width} />
    </g>
  )
}
