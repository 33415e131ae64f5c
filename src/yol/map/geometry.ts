import { WEEK_COUNT } from '@tuvo/lessons/progress'

export const WEEKS_PER_TERM = WEEK_COUNT / 2
/** The height of one week's row in pixels. */
export const MAP_ROW_HEIGHT = 120

/** How far each week lies from the middle, in steps; it repeats every term. */
const TRAIL_PATTERN = [0, 1, 2, 1, 0, -1, -2, -1]
/** One step in percent of the map's width. */
const TRAIL_STEP = 11

const DEGREES = 7

export const MAP_TERMS = [0, 1].map((term) =>
  Array.from({ length: WEEKS_PER_TERM }, (_, row) => term * WEEKS_PER_TERM + row + 1),
)

/** Where a week's disc lies, in percent of the map's width. */
export function weekX(week: number): number {
  return 50 + TRAIL_PATTERN[(week - 1) % TRAIL_PATTERN.length] * TRAIL_STEP
}

/** The degree whose colour a week has. */
export function weekColorDegree(week: number): number {
  return ((week - 1) % DEGREES) + 1
}

type Point = [x: number, y: number]

/** The way from a week to the next: it leaves the disc straight down and swings over between the rows. */
function wayPoints(week: number): [Point, Point, Point, Point] {
  const row = (week - 1) % WEEKS_PER_TERM
  const from = weekX(week)
  const to = weekX(week + 1)
  const middle = MAP_ROW_HEIGHT / 2
  const border = (row + 1) * MAP_ROW_HEIGHT
  return [
    [from, border - middle],
    [from, border],
    [to, border],
    [to, border + middle],
  ]
}

/** The way from a week to the next one as path data, 100 wide and in pixels high. */
export function wayPath(week: number): string {
  const [start, ...curve] = wayPoints(week).map((point) => point.join(' '))
  return `M${start}C${curve.join(' ')}`
}

const BRIDGE_POINTS = 7

/** The middle piece of a way, where a bridge lies under it. */
export function bridgePath(week: number): string {
  const [start, leave, arrive, end] = wayPoints(week)
  const pointAt = (part: number) => {
    const rest = 1 - part
    const along = (axis: 0 | 1) =>
      rest ** 3 * start[axis] +
      3 * rest * rest * part * leave[axis] +
      3 * rest * part * part * arrive[axis] +
      part ** 3 * end[axis]
    return `${along(0).toFixed(2)} ${along(1).toFixed(2)}`
  }
  const points = Array.from({ length: BRIDGE_POINTS }, (_, index) =>
    pointAt(0.3 + (0.4 * index) / (BRIDGE_POINTS - 1)),
  )
  return `M${points.join('L')}`
}
