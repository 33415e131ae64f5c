import type { Stave, StaveNote } from './library'
import type { DrawnMeasure } from './measure'

const DEGREES_BELOW_STAVE = 34

function boxesOf(measures: readonly DrawnMeasure[]) {
  return measures.flatMap(({ notes }) => notes.map((note: StaveNote) => note.getBoundingBox()))
}

/** How much the notes need above a height, which only very high ones do. */
export function riseAbove(y: number, measures: readonly DrawnMeasure[]): number {
  return Math.max(0, ...boxesOf(measures).map((box) => Math.ceil(y + 2 - box.getY())))
}

/** Where the degree boxes begin: below the stave, and below the lowest note. */
export function degreesTop(stave: Stave, measures: readonly DrawnMeasure[]): number {
  const bottoms = boxesOf(measures).map((box) => Math.ceil(box.getY() + box.getH() + 4))
  return Math.max(stave.getYForLine(4) + DEGREES_BELOW_STAVE, ...bottoms)
}
