import type { StaffMap } from './staffMap'

/** Between two lines, in drawing units. */
export const SPACE = 22
/** From a line to the space beside it. */
export const STEP = SPACE / 2
export const COLUMN = 48
export const KEY_LEFT = 54
export const KEY_MARK = 18
const KEY_GAP = 12
const MARGIN = 4
const END = 16

export const STAFF_LINES = [0, 2, 4, 6, 8]
const LOWEST_LINE = 0
const HIGHEST_LINE = 8

export interface StaffGeometry {
  topStep: number
  bottomStep: number
  /** Where the first column begins. */
  left: number
  width: number
  height: number
  /** How far down a step lies. */
  y(step: number): number
}

const columnsLeft = ({ keySig }: StaffMap) => KEY_LEFT + KEY_MARK * keySig.length + KEY_GAP

export function staffGeometry(map: StaffMap, count: number): StaffGeometry {
  const topStep = Math.max(map.hi + 2, 9)
  const bottomStep = Math.min(map.lo - 1, -3)
  const left = columnsLeft(map)
  return {
    topStep,
    bottomStep,
    left,
    width: left + COLUMN * count + END,
    height: (topStep - bottomStep) * STEP + 2 * MARGIN,
    y: (step) => MARGIN + (topStep - step) * STEP,
  }
}

export function columnCenter(map: StaffMap, column: number): number {
  return columnsLeft(map) + COLUMN * (column + 0.5)
}

/** The step that a finger touches; `share` is how far down the drawing it is, from 0 to 1. */
export function stepAt(map: StaffMap, { topStep, height }: StaffGeometry, share: number): number {
  const step = Math.round(topStep - (share * height - MARGIN) / STEP)
  return Math.min(map.hi, Math.max(map.lo, step))
}

/** The short lines that carry a head outside the staff. */
export function ledgerSteps(step: number): number[] {
  const steps: number[] = []
  for (let line = LOWEST_LINE - 2; line >= step; line -= 2) steps.push(line)
  for (let line = HIGHEST_LINE + 2; line <= step; line += 2) steps.push(line)
  return steps
}

const CURSOR_WIDTH = 6

/** Moves the cursor bar, which is as wide as the staff, so that it stands on x of the drawing. */
export function cursorPlace({ width }: StaffGeometry, x: number): string {
  return `translateX(${(((x - CURSOR_WIDTH / 2) / width) * 100).toFixed(3)}%)`
}
