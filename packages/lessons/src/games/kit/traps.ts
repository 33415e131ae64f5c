/*
 * Holds checks for what could confuse a child, with the messages for it.
 */
import { hasRepeats } from './degrees'
import type { DegreeNote } from './notes'

export const EIGHT_LOOKS_LIKE_ONE = '8 de 1 diye görünür'

export const sameRounds = ({ seed }: { seed?: number }) =>
  seed !== undefined && 'seed levels dışında olunca her tur aynı olur'

export function soundAlike(tunes: DegreeNote[][]): boolean {
  // Lengths count too, so equal degrees in another rhythm differ.
  return hasRepeats(tunes.map((tune) => JSON.stringify(tune)))
}
