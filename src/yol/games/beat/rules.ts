import type { TextMessage } from '../../../i18n'
import type { GameConfig } from '../../kit'

export type BeatConfig = GameConfig<'beat'>
export type BeatRow = BeatConfig['rows'][number]

/** For each drum of the machine whether it sounds on each step. */
export type BeatGrid = { [Row in BeatRow]?: readonly boolean[] }

export function emptyBeatGrid(rows: readonly BeatRow[], steps: number): BeatGrid {
  return Object.fromEntries(rows.map((row) => [row, Array.from({ length: steps }, () => false)]))
}

/** A beat that a child might have made: the first drum on the strong steps, the next in between. */
export function exampleBeat(
  config: BeatConfig,
  steps: number,
  starts: readonly number[],
): BeatGrid {
  const { rows, rest = [], count, min = 0 } = config
  const free = Array.from({ length: steps }, (_, step) => step).filter(
    (step) => !rest.includes(step),
  )
  const strong = free.filter((step) => starts.includes(step))
  const between = free.filter((step) => !starts.includes(step))
  const stepsOf = (row: BeatRow, place: number) => {
    if (row === count?.row) return free.slice(0, count.n)
    if (place === 0) return strong
    return place === 1 ? between.slice(0, Math.max(2, min - strong.length)) : []
  }
  return Object.fromEntries(
    rows.map((row, place) => {
      const played = stepsOf(row, place)
      return [row, Array.from({ length: steps }, (_, step) => played.includes(step))]
    }),
  )
}

export function toggleBeatCell(grid: BeatGrid, row: BeatRow, step: number): BeatGrid {
  const cells = grid[row]
  if (cells?.[step] === undefined) return grid
  return { ...grid, [row]: cells.map((isOn, at) => (at === step ? !isOn : isOn)) }
}

const rowsOf = (grid: BeatGrid) => Object.entries(grid) as [BeatRow, readonly boolean[]][]

/** The drums that sound on a step. */
export const drumsAt = (grid: BeatGrid, step: number) =>
  rowsOf(grid).flatMap(([row, cells]) => (cells[step] ? [row] : []))

const countOn = (cells: readonly boolean[] = []) => cells.filter(Boolean).length

export const countBeatCells = (grid: BeatGrid) =>
  rowsOf(grid).reduce((sum, [, cells]) => sum + countOn(cells), 0)

/** Tells whether two grids play the same: "kick:101|clap:010". */
export const beatGridKey = (grid: BeatGrid) =>
  rowsOf(grid)
    .map(([row, cells]) => `${row}:${cells.map(Number).join('')}`)
    .join('|')

/** What is still missing, by the first rule that fails; nothing when the beat is right. */
export function missingInBeat(
  grid: BeatGrid,
  groupStarts: readonly number[],
  { min = 0, groupStart, count, rest = [] }: BeatConfig,
): TextMessage | undefined {
  const isSilent = (step: number) => drumsAt(grid, step).length === 0
  const hits = countBeatCells(grid)
  if (hits === 0) return { key: 'e2b.beat.hintEmpty' }
  if (hits < min) return { key: 'e2b.beat.hintMin', values: { n: min } }
  const silentStart = groupStart && groupStarts.find(isSilent)
  if (typeof silentStart === 'number')
    return { key: 'e2b.beat.hintGroup', values: { n: silentStart + 1 } }
  if (count && countOn(grid[count.row]) !== count.n)
    return { key: 'e2b.beat.hintCount', values: { n: count.n, row: count.row } }
  const loudRest = rest.find((step) => !isSilent(step))
  if (loudRest !== undefined) return { key: 'e2b.beat.hintRest', values: { n: loudRest + 1 } }
  return undefined
}
