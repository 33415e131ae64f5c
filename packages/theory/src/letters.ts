export const NATURAL_LETTERS = ['C', 'D', 'E', 'F', 'G', 'A', 'B'] as const
export type StaffLetter = (typeof NATURAL_LETTERS)[number]

export const NATURAL_SEMITONES: readonly number[] = [0, 2, 4, 5, 7, 9, 11]

export function semitoneOf(letter: StaffLetter): number {
  return NATURAL_SEMITONES[NATURAL_LETTERS.indexOf(letter)]
}

/** The remainder that is never negative. */
export function modulo(value: number, divisor: number): number {
  return ((value % divisor) + divisor) % divisor
}

export function isNatural(p: number): boolean {
  return NATURAL_SEMITONES.includes(modulo(p, 12))
}

/** The letter of a pitch; between two letters the one that is lowered or raised. */
export function letterOf(p: number, isFlat: boolean): StaffLetter {
  const natural = isNatural(p) ? p : p + (isFlat ? 1 : -1)
  return NATURAL_LETTERS[NATURAL_SEMITONES.indexOf(modulo(natural, 12))]
}
