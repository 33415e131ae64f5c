import type { Random } from '@tuvo/lessons'

/** Games that repeat their rounds for a seed pass a seeded source. */
export function shuffle<Entry>(list: readonly Entry[], random: Random = Math.random): Entry[] {
  const shuffled = [...list]
  for (let i = shuffled.length - 1; i > 0; i--) {
    const j = Math.floor(random() * (i + 1))
    ;[shuffled[i], shuffled[j]] = [shuffled[j], shuffled[i]]
  }
  return shuffled
}

/** How many grid squares a beat takes. */
export function squaresPerBeat(stepSec: number, bpm: number): number {
  return Math.max(1, Math.round(60 / bpm / stepSec))
}

/** A step's own seed gives the same rounds every time; without one each round has its own. */
export function seedForRound(own: number | undefined, common: number | undefined, index: number) {
  return own ?? (common ?? 1) + index * 7919
}
