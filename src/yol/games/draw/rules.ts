import type { GameConfig } from '../../kit'
import { type LinePoint, readLine } from '../../kit/lines'

export type Contour = GameConfig<'draw'>['contour']

export interface Trace {
  /** The column in which the line begins. */
  first: number
  /** For each column of the line its band, counted from the lowest. */
  rows: number[]
}

const SHORTEST_SPAN = 3

const clampTo = (most: number, value: number) => Math.min(most, Math.max(0, value))

/** Reads a line column by column; nothing when it is too short to be a tune. */
export function traceToColumnRows(
  stroke: readonly LinePoint[],
  columns: number,
  rowCount: number,
): Trace | undefined {
  const { first, heights } = readLine(stroke, columns)
  if (stroke.length < 2 || heights.length < SHORTEST_SPAN) return undefined
  const rows = heights.map((height) => clampTo(rowCount - 1, Math.round(height * rowCount - 0.5)))
  return { first, rows }
}

/**
 * The places where a line turns, with its two ends. It turns only if it then goes at least `travel`
 * bands the other way.
 */
export function findTurningPoints(rows: readonly number[], travel: number): number[] {
  const turns: number[] = []
  let lowest = 0
  let highest = 0
  /** 1 up, −1 down, 0 not known yet. */
  let way = 0
  let extreme = 0
  rows.forEach((row, at) => {
    if (way === 0) {
      if (row < rows[lowest]) lowest = at
      if (row > rows[highest]) highest = at
      if (row - rows[lowest] >= travel) way = 1
      else if (rows[highest] - row >= travel) way = -1
      if (way === 0) return
      turns.push(way === 1 ? lowest : highest)
      extreme = at
    } else if ((row - rows[extreme]) * way > 0) extreme = at
    else if ((rows[extreme] - row) * way >= travel) {
      turns.push(extreme)
      way = -way
      extreme = at
    }
  })
  return way === 0 ? [] : [...turns, extreme]
}

/** Smooths a line that trembles: between two turns it then goes only up, or only down. */
export function flattenBetweenTurns(rows: readonly number[], turns: readonly number[]): number[] {
  if (turns.length < 2) return [...rows]
  const flat = rows.map((row, at) => {
    if (at < turns[0]) return rows[turns[0]]
    return at > turns[turns.length - 1] ? rows[turns[turns.length - 1]] : row
  })
  for (let turn = 0; turn < turns.length - 1; turn++) {
    const from = rows[turns[turn]]
    const to = rows[turns[turn + 1]]
    let last = from
    for (let at = turns[turn]; at <= turns[turn + 1]; at++) {
      const within = Math.min(Math.max(rows[at], Math.min(from, to)), Math.max(from, to))
      last = to >= from ? Math.max(last, within) : Math.min(last, within)
      flat[at] = last
    }
  }
  return flat
}

const SHAPES: Record<Exclude<Contour, 'wave'>, string> = {
  up: 'up',
  down: 'down',
  arch: 'up down',
  valley: 'down up',
}
const WAVE_WAYS = 3

interface DrawingRules {
  contour: Contour
  rowCount: number
  minTravel?: number
  /** The band on which the line has to end. */
  endRow?: number
}

export function judgeDrawing(rows: readonly number[], rules: DrawingRules) {
  const { contour, rowCount, endRow, minTravel = rowCount >= 5 ? 2 : 1 } = rules
  const turns = findTurningPoints(rows, minTravel)
  const ways = turns
    .slice(1)
    .map((turn, index) => (rows[turn] > rows[turns[index]] ? 'up' : 'down'))
  const hasShape =
    contour === 'wave' ? ways.length >= WAVE_WAYS : ways.join(' ') === SHAPES[contour]
  const flat = flattenBetweenTurns(rows, turns)
  const missesEnd = endRow !== undefined && flat[flat.length - 1] !== endRow
  const problem = !hasShape ? ('shape' as const) : missesEnd ? ('end' as const) : undefined
  return { rows: flat, problem }
}

const GHOSTS: Record<Contour, [x: number, y: number][]> = {
  up: [
    [8, 85],
    [92, 15],
  ],
  down: [
    [8, 15],
    [92, 85],
  ],
  arch: [
    [8, 85],
    [50, 15],
    [92, 85],
  ],
  valley: [
    [8, 15],
    [50, 85],
    [92, 15],
  ],
  wave: [
    [8, 70],
    [30, 20],
    [50, 80],
    [70, 20],
    [92, 70],
  ],
}

/** A line that a child might have drawn. */
export function exampleLine({ contour, rowCount, endRow }: DrawingRules): LinePoint[] {
  const points = GHOSTS[contour].map(([x, y]) => ({ x: x / 100, y: y / 100 }))
  const end = points[points.length - 1]
  if (endRow !== undefined) end.y = 1 - (endRow + 0.5) / rowCount
  return points
}

/** The line to follow, in a box of 100 × 100. */
export const contourGhost = (contour: Contour) => `M${GHOSTS[contour].join('L')}`
