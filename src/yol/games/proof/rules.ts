import type { DegreeNote } from '@tuvo/lessons'

export const MOST_NOTES = 10

const unique = (numbers: readonly number[]) => [...new Set(numbers)].sort((a, b) => a - b)

/** The lengths that occur, and at least a short and a long one. */
export function lengthPalette(notes: readonly DegreeNote[]): number[] {
  const lengths = unique(notes.map(({ len }) => len))
  return lengths.length < 2 ? unique([...lengths, 1, 2]) : lengths
}

export const replaceNote = (
  notes: readonly DegreeNote[],
  index: number,
  change: Partial<DegreeNote>,
) => notes.map((note, at) => (at === index ? { ...note, ...change } : note))

/** A copy of a note comes before it. */
export const doubleNote = (notes: readonly DegreeNote[], index: number) => [
  ...notes.slice(0, index + 1),
  ...notes.slice(index),
]
