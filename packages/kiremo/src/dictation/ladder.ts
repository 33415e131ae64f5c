import * as z from '@tuvo/theory/zod'
import type { DictationNote } from './set'

const ladderSchema = z.object({
  v: z.literal(1),
  /** From -2, with few notes, to 1, where lengths count too. */
  rung: z.number(),
  /** Good results in a row. */
  upStreak: z.number(),
  /** Weak results in a row. */
  downStreak: z.number(),
})

/** How hard the questions are that a child gets; kept from visit to visit. */
export type EarLadder = z.infer<typeof ladderSchema>

export const EAR_LADDER_START: EarLadder = { v: 1, rung: 0, upStreak: 0, downStreak: 0 }

const LOWEST_RUNG = -2
const HIGHEST_RUNG = 1
const GOOD_PERCENT = 80
const WEAK_PERCENT = 50
const RESULTS_FOR_A_RUNG = 2
const FEWEST_NOTES = 2

export function clampRung(rung: number): number {
  if (!Number.isFinite(rung)) return 0
  return Math.min(HIGHEST_RUNG, Math.max(LOWEST_RUNG, Math.trunc(rung)))
}

export function readEarLadder(stored: unknown): EarLadder {
  const { data } = ladderSchema.safeParse(stored)
  if (!data) return EAR_LADDER_START
  return {
    v: 1,
    rung: clampRung(data.rung),
    upStreak: Math.max(0, Math.trunc(data.upStreak)),
    downStreak: Math.max(0, Math.trunc(data.downStreak)),
  }
}

/** Two good results in a row lead one rung up, two weak ones one down. */
export function nextEarLadder(ladder: EarLadder, percent: number): EarLadder {
  const result = Number.isFinite(percent) ? percent : 0
  const upStreak = result >= GOOD_PERCENT ? ladder.upStreak + 1 : 0
  const downStreak = result < WEAK_PERCENT ? ladder.downStreak + 1 : 0
  const { rung } = ladder
  if (upStreak >= RESULTS_FOR_A_RUNG) return { ...EAR_LADDER_START, rung: clampRung(rung + 1) }
  if (downStreak >= RESULTS_FOR_A_RUNG) return { ...EAR_LADDER_START, rung: clampRung(rung - 1) }
  return { v: 1, rung, upStreak, downStreak }
}

const noteShares = new Map([
  [-2, 0.5],
  [-1, 0.75],
])

/** The beginning of a tune that is long enough for the rung. */
export function notesForRung(notes: readonly DictationNote[], rung: number): DictationNote[] {
  const share = noteShares.get(clampRung(rung)) ?? 1
  return notes.slice(0, Math.max(FEWEST_NOTES, Math.ceil(notes.length * share)))
}

export function rungScoresLength(rung: number): boolean {
  return clampRung(rung) === HIGHEST_RUNG
}
