import { joinClasses } from './joinClasses'

const NEUTRAL_SLOT = 8
const UPPER_HOME = 8

/**
 * The colour slot of a scale degree: 1 to 7 are the degrees, 8 is the grey of a rest. The upper
 * home (degree 8) has the colour of the home.
 */
export function stoneSlot(degree?: number | null): number {
  if (!degree) return NEUTRAL_SLOT
  if (degree === UPPER_HOME) return 1
  return Math.min(Math.max(degree, 1), NEUTRAL_SLOT)
}

interface StoneLook {
  /** Leaves a round spot without the pattern behind the number. */
  plaka?: boolean
  /** One more class. */
  ek?: string
}

export function stoneClass(degree?: number | null, { plaka = true, ek }: StoneLook = {}): string {
  return joinClasses('g-stone', `g-d${stoneSlot(degree)}`, plaka && 'g-stone--plaka', ek)
}

/** The classes of something that only has a degree's colour, such as a chip or a label. */
export function degreeColorClass(degree?: number | null, extra?: string): string {
  return joinClasses('g-renk', `g-d${stoneSlot(degree)}`, extra)
}

/** A degree's colour for an inline style or a drawing. */
export function stoneColorVar(degree?: number | null): string {
  return `var(--g-stone-${stoneSlot(degree)})`
}

/** The classes of a grey stone that makes a sound but doesn't tell its degree. */
export function soundStoneClass(extra?: string): string {
  return joinClasses('g-stone', 'g-stone--ses', 'g-stone--plaka', extra)
}
