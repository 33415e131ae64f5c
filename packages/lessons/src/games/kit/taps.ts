import type { DegreeNote } from './notes'

/** A child's finger is no faster, and taps closer together can't be told apart. */
const FASTEST_TAP_MS = 220

/** A tune as a rhythm: its sounds in squares, rests below 0. */
export const rhythmOf = (notes: DegreeNote[]) => notes.map(({ d, len }) => (d > 0 ? len : -len))

/** When to tap a rhythm, in milliseconds; nothing when a child can't, or waits too long. */
export function tapTimes(
  rhythm: number[],
  squareMs: number,
  longestWaitMs = Number.POSITIVE_INFINITY,
): number[] | undefined {
  const times: number[] = []
  let square = 0
  for (const squares of rhythm) {
    if (squares > 0) times.push(square * squareMs)
    square += Math.abs(squares)
  }
  const waits = times.slice(1).map((time, i) => time - times[i])
  const canTap = waits.every((wait) => wait >= FASTEST_TAP_MS && wait < longestWaitMs)
  return times.length > 0 && canTap ? times : undefined
}
