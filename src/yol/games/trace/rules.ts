import type { Slots } from '../../kit'

/** A colour that comes a little late still belongs to the note before. */
const LATE_MS = 280

/** Where a colour tapped now is written; nothing before the first note. */
export function liveTraceSlot(
  note: number,
  sinceMs: number,
  row: Slots<number>,
): number | undefined {
  if (note < 0) return undefined
  const isLate = note > 0 && sinceMs <= LATE_MS && row[note - 1] === undefined
  return isLate ? note - 1 : note
}

/** Only what is right, or empty, stays. */
export const keepCorrect = (tune: readonly number[], row: Slots<number>): Slots<number> =>
  row.map((degree, index) => (degree === tune[index] ? degree : undefined))

export const hasWrong = (tune: readonly number[], row: Slots<number>) =>
  row.some((degree, index) => degree !== undefined && degree !== tune[index])
