import type { GameConfig } from '../../kit'
import { type LinePoint, readLine } from '../../kit/lines'

export type SwellShape = GameConfig<'swell'>['shape']

const SHORTEST_SPAN = 0.6
const FLAT = 0.2

/** How loud each column is, 0 to 1; nothing when the line doesn't reach across. */
export function traceToLevels(line: readonly LinePoint[], columns: number): number[] | undefined {
  const places = line.map(({ x }) => x)
  if (line.length < 2 || Math.max(...places) - Math.min(...places) < SHORTEST_SPAN) return undefined
  const { first, heights } = readLine(line, columns)
  const last = heights[heights.length - 1]
  return Array.from({ length: columns }, (_, column) =>
    column < first ? heights[0] : (heights[column - first] ?? last),
  )
}

export const levelToVelocity = (level: number) =>
  Math.round(32 + Math.min(1, Math.max(0, level)) * 88)

const mean = (list: readonly number[]) => list.reduce((sum, value) => sum + value, 0) / list.length
const span = (list: readonly number[]) => Math.max(...list) - Math.min(...list)

/** Louder at the end than at the start, without falling back on the way. */
function grows(levels: readonly number[]): boolean {
  const third = Math.max(1, Math.round(levels.length / 3))
  const rise = mean(levels.slice(-third)) - mean(levels.slice(0, third))
  const falls = levels.some((level, at) => Math.max(...levels.slice(0, at + 1)) - level > 0.2)
  return rise >= 0.25 && !falls
}

function isHill(levels: readonly number[]): boolean {
  const top = Math.max(...levels)
  const place = levels.indexOf(top) / (levels.length - 1)
  const ends = Math.max(levels[0], levels[levels.length - 1])
  return place >= 0.25 && place <= 0.75 && top - ends >= 0.2
}

/** The first half loud, the second at once soft, both even. */
function isEcho(levels: readonly number[]): boolean {
  const half = Math.floor(levels.length / 2)
  const [loud, soft] = [levels.slice(0, half), levels.slice(half)]
  return (
    mean(loud) - mean(soft) >= 0.3 &&
    Math.min(...loud) - Math.max(...soft) >= 0.12 &&
    span(loud) <= 0.3 &&
    span(soft) <= 0.3
  )
}

const shapes: Record<SwellShape, (levels: readonly number[]) => boolean> = {
  grow: grows,
  fade: (levels) => grows([...levels].reverse()),
  hill: isHill,
  echo: isEcho,
}

const examples: Record<SwellShape, [x: number, y: number][]> = {
  grow: [
    [0.02, 0.88],
    [0.98, 0.12],
  ],
  fade: [
    [0.02, 0.12],
    [0.98, 0.88],
  ],
  hill: [
    [0.02, 0.85],
    [0.5, 0.12],
    [0.98, 0.85],
  ],
  echo: [
    [0.02, 0.15],
    [0.49, 0.15],
    [0.51, 0.8],
    [0.98, 0.8],
  ],
}

/** A line that a child might have drawn. */
export const exampleLine = (shape: SwellShape) => examples[shape].map(([x, y]) => ({ x, y }))

export function judgeSwellShape(
  levels: readonly number[],
  shape: SwellShape,
): 'flat' | 'shape' | undefined {
  if (span(levels) < FLAT) return 'flat'
  return shapes[shape](levels) ? undefined : 'shape'
}
