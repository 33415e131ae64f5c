/*
 * Keeps a single mark on the note that sounds, remembering the marked element between calls so
 * that it can move the class to the next one.
 */
import { itemAtStep } from '../measure'
import type { DrawnMeasure } from './measure'

export const PLAYING_CLASS = 'rv-staff-playing'

const nothing: Pick<DrawnMeasure, 'items' | 'elements'> = { items: [], elements: [] }

export type Highlight = (measure: number, step: number | null) => void

/** Marks the note that sounds; drawing nothing again keeps it light enough for every step. */
export function highlighter(measures: readonly DrawnMeasure[], cycleSteps: number): Highlight {
  let marked: Element | undefined
  return (measure, step) => {
    // A measure number out of range finds no element, which clears the mark.
    const { items, elements } = measures[measure] ?? nothing
    const next = step === null ? undefined : elements[itemAtStep(items, step, cycleSteps)]
    if (next === marked) return
    marked?.classList.remove(PLAYING_CLASS)
    next?.classList.add(PLAYING_CLASS)
    marked = next
  }
}
