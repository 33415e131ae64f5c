import {
  isNatural,
  letterOf,
  modulo,
  NATURAL_LETTERS,
  type StaffLetter,
  semitoneOf,
} from './letters'
import { degreeOfPitch } from './scales'
import type { CatalogScale, TemperedScaleId } from './types'

export const SHARP_ORDER = ['F', 'C', 'G', 'D', 'A', 'E', 'B'] as const
export const FLAT_ORDER = ['B', 'E', 'A', 'D', 'G', 'C', 'F'] as const

/** Semitones from the home note up to that of the major scale with the same notes. */
const relativeMajor: Record<TemperedScaleId, number> = {
  major: 0,
  minor: 3,
  'harmonic-minor': 3,
  dorian: 10,
  phrygian: 8,
  lydian: 7,
  mixolydian: 5,
  'pentatonic-major': 0,
  'pentatonic-minor': 3,
  blues: 3,
}
const relativeMajorOf = new Map<string, number>(Object.entries(relativeMajor))
const fifthsOfMajor = [0, -5, 2, -3, 4, -1, -6, 1, -4, 3, -2, 5]

/** The sharps of the key signature above zero, its flats below. */
export function fifthsOf(scale: CatalogScale, tonic: number): number {
  const fifths = fifthsOfMajor[modulo(tonic + (relativeMajorOf.get(scale.id) ?? 0), 12)]
  // Six flats sound as six sharps do, but would take a natural home note its letter.
  return fifths === -6 && isNatural(tonic) ? 6 : fifths
}

export interface SpelledPitch {
  letter: StaffLetter
  /** Semitones from the letter's natural note up to the pitch. */
  alteration: number
}

function alterationInKey(letter: StaffLetter, fifths: number): number {
  const order: readonly StaffLetter[] = fifths > 0 ? SHARP_ORDER : FLAT_ORDER
  return order.indexOf(letter) < Math.abs(fifths) ? Math.sign(fifths) : 0
}

function letterInKey(p: number, fifths: number): StaffLetter | undefined {
  return NATURAL_LETTERS.find(
    (letter) => modulo(p - semitoneOf(letter) - alterationInKey(letter, fifths), 12) === 0,
  )
}

function letterOfDegree(degree: number, tonic: number, isFlat: boolean): StaffLetter {
  return NATURAL_LETTERS[(NATURAL_LETTERS.indexOf(letterOf(tonic, isFlat)) + degree - 1) % 7]
}

/**
 * How a tempered pitch is written. Each degree of a seven-note scale has a letter of its own; other
 * notes take the letter that the key signature gives them, or else a flat or a sharp.
 */
export function spellPitch(
  p: number,
  scale: CatalogScale,
  tonic: number,
  isFlat = scale.preferFlat === true,
): SpelledPitch {
  const fifths = fifthsOf(scale, tonic)
  const { degree, inScale } = degreeOfPitch(p, scale, tonic)
  const letter =
    inScale && scale.degrees.length === 7
      ? letterOfDegree(degree, tonic, fifths < 0 || scale.preferFlat === true)
      : (letterInKey(p, fifths) ?? letterOf(p, isFlat))
  const distance = modulo(p - semitoneOf(letter), 12)
  return { letter, alteration: distance > 6 ? distance - 12 : distance }
}
