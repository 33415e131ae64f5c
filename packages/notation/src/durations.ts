/*
 * Turns spans of time into lengths that can be written as notes or rests, counted in sixteenths.
 * One function cuts a span where the beats should stay visible, and the other fills a span with
 * the largest lengths that fit. Both work on the same kind of span and call themselves for what is
 * left.
 */
import type { StepValue } from '@tuvo/theory'
import type { NoteValue, StaffItem } from './model'

/** Lengths are counted in sixteenths; triplet steps are written as plain eighths and sixteenths. */
export const unitsPerStep: Readonly<Record<StepValue, number>> = {
  '1/4': 4,
  '1/8': 2,
  '1/16': 1,
  '1/12': 2,
  '1/24': 1,
}

interface WrittenLength {
  units: number
  dur: NoteValue
  dots: 0 | 1
}

/** The largest first. */
export const NOTE_DURATIONS: readonly WrittenLength[] = [
  { units: 16, dur: 'w', dots: 0 },
  { units: 12, dur: 'h', dots: 1 },
  { units: 8, dur: 'h', dots: 0 },
  { units: 6, dur: 'q', dots: 1 },
  { units: 4, dur: 'q', dots: 0 },
  { units: 3, dur: '8', dots: 1 },
  { units: 2, dur: '8', dots: 0 },
  { units: 1, dur: '16', dots: 0 },
]
/**
 * Rests are written without dots; the filter keeps the order from large to small.
 */
export const REST_DURATIONS = NOTE_DURATIONS.filter((length) => length.dots === 0)

/**
 * A pair that is not in the table, such as a dotted whole note, gives 0.
 */
export function unitsOf({ dur, dots }: Pick<StaffItem, 'dur' | 'dots'>): number {
  return NOTE_DURATIONS.find((length) => length.dur === dur && length.dots === dots)?.units ?? 0
}

/** A span in sixteenths from the beginning of the cycle. */
export interface Span {
  start: number
  end: number
}

/** Cuts a span so that the eye finds the beats. */
export function splitAtBeats(
  start: number,
  end: number,
  boundaries: readonly number[],
  isHalfBarKept: boolean,
  measureLength: number,
): Span[] {
  // This also ends the recursion when a single beat lies inside and the middle part is empty.
  if (start >= end) return []
  const part = (from: number, to: number) =>
    splitAtBeats(from, to, boundaries, isHalfBarKept, measureLength)
  if (boundaries.includes(start) && boundaries.includes(end)) {
    const half = measureLength / 2
    // With 16 units and beats every 4, a span from 4 to 12 is cut at 8. One that begins at 0 stays
    // whole.
    const crossesHalf = start > 0 && start < half && end > half && boundaries.includes(half)
    if (!isHalfBarKept || !crossesHalf) return [{ start, end }]
    return [
      { start, end: half },
      { start: half, end },
    ]
  }
  const inside = boundaries.filter((boundary) => start < boundary && boundary < end)
  if (inside.length === 0) return [{ start, end }]
  const first = Math.min(...inside)
  const last = Math.max(...inside)
  // With the same beats, 2 to 14 gives 2 to 4, then the part from 4 to 12, then 12 to 14.
  return [{ start, end: first }, ...part(first, last), { start: last, end }]
}

/** Fills a span with written lengths. */
export function writtenLengths(
  { start, end }: Span,
  lengths: readonly WrittenLength[],
): (WrittenLength & { start: number })[] {
  // Taking the first that fits needs the list sorted from the largest: 7 units become 6 and 1 as
  // notes, but 4, 2 and 1 as rests.
  const length = lengths.find(({ units }) => units <= end - start)
  if (!length) return []
  return [{ ...length, start }, ...writtenLengths({ start: start + length.units, end }, lengths)]
}
