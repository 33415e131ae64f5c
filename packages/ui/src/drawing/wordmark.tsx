/*
 * Turns bitmaps of letters into an SVG wordmark. The rows become lit cells, and the cells become
 * path strings, once when the module loads, so a render merely places finished paths. The layers
 * go from shadow through coloured letters to light and dark edges.
 */
import { round } from './cut'

const letters = [
  ['11110', '10001', '10001', '11110', '10100', '10010', '10001'],
  ['01110', '10001', '10001', '11111', '10001', '10001', '10001'],
  ['10001', '10001', '10001', '10001', '10001', '01010', '00100'],
  ['11111', '10000', '10000', '11110', '10000', '10000', '11111'],
  ['10000', '10000', '10000', '10000', '10000', '10000', '11111'],
  ['01110', '10001', '10001', '10001', '10001', '10001', '01110'],
]
/**
 * Five columns of a letter and one empty column.
 */
const LETTER_STRIDE = 6
const TOP_ROWS = 2
/**
 * Six letters of stride 6. The last lit cell ends at 35, which leaves room for the shadow's shift
 * of 0.28.
 */
const WIDTH = 36
const HEIGHT = 10

interface Pixel {
  x: number
  y: number
}

/** The lit cells of each letter of RAVELO. */
const wordmarkPixels: Pixel[][] = letters.map((rows, letter) =>
  rows.flatMap((row, y) =>
    [...row].flatMap((cell, x) =>
      cell === '1' ? [{ x: LETTER_STRIDE * letter + x, y: TOP_ROWS + y }] : [],
    ),
  ),
)

/** One path of boxes, each set off from its cell: a few elements in place of several hundred. */
function boxes(pixels: Pixel[], right = 0, down = 0, width = 1, height = 1): string {
  // Without offsets, a cell at 0, 2 becomes M0 2h1v1h-1z.
  return pixels
    .map(({ x, y }) => `M${round(x + right)} ${round(y + down)}h${width}v${height}h${-width}z`)
    .join('')
}

const allPixels = wordmarkPixels.flat()
const shadowPath = boxes(allPixels, 0.28, 0.32)
const letterPaths = wordmarkPixels.map((pixels) => boxes(pixels))
/**
 * Strips inside the cell: light at top and left, dark at bottom and right, where 0.78 + 0.22 ends
 * on the cell's edge. Names repeat, so the path is the key.
 */
const edges = [
  { name: 'rv-wm-hi', color: '#ffffff', opacity: 0.42, d: boxes(allPixels, 0, 0, 1, 0.22) },
  { name: 'rv-wm-hi', color: '#ffffff', opacity: 0.22, d: boxes(allPixels, 0, 0, 0.2, 1) },
  { name: 'rv-wm-lo', color: '#000000', opacity: 0.28, d: boxes(allPixels, 0, 0.78, 1, 0.22) },
  { name: 'rv-wm-lo', color: '#000000', opacity: 0.18, d: boxes(allPixels, 0.8, 0, 0.2, 1) },
]

interface RaveloWordmarkProps {
  width?: number
  /** The accessible name. */
  label: string
}

/** The name in pixels; each letter has the colour of a scale degree. */
export function RaveloWordmark({ width = 260, label }: RaveloWordmarkProps) {
  // The height follows from the width: 260 gives 72.
  return (
    <svg
      className="rv-wordmark"
      viewBox={`0 0 ${WIDTH} ${HEIGHT}`}
      width={width}
      height={Math.round((width * HEIGHT) / WIDTH)}
      shapeRendering="crispEdges"
      role="img"
      aria-label={label}
    >
      <path className="rv-wm-shadow" d={shadowPath} fill="#1b1640" opacity={0.28} />
      {letterPaths.map((d, index) => (
        <path key={d} d={d} fill={`var(--g-stone-${index + 1})`} />
      ))}
      {edges.map(({ name, color, opacity, d }) => (
        <path key={d} className={name} d={d} fill={color} opacity={opacity} />
      ))}
    </svg>
  )
}
