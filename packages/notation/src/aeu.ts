/*
 * Holds the signs and staff letters of a notation that measures pitch in commas, and finds a sign
 * by its shift or by its name. One table of signs feeds the name type, the public list and both
 * searches. The list of steps is written out beside it, so a new sign has to be added to both.
 */
import type { StaffLetter } from '@tuvo/theory'

/** The signs of the Arel-Ezgi-Uzdilek notation, by how many commas they move a note. */
const aeuSigns = [
  { name: 'aeu-b8', glyph: 'accidentalBuyukMucennebFlat', codePoint: 0xe440, komas: -8 },
  { name: 'aeu-b5', glyph: 'accidentalKucukMucennebFlat', codePoint: 0xe441, komas: -5 },
  { name: 'aeu-b4', glyph: 'accidentalBakiyeFlat', codePoint: 0xe442, komas: -4 },
  { name: 'aeu-b1', glyph: 'accidentalKomaFlat', codePoint: 0xe443, komas: -1 },
  { name: 'aeu-#1', glyph: 'accidentalKomaSharp', codePoint: 0xe444, komas: 1 },
  { name: 'aeu-#4', glyph: 'accidentalBakiyeSharp', codePoint: 0xe445, komas: 4 },
  { name: 'aeu-#5', glyph: 'accidentalKucukMucennebSharp', codePoint: 0xe446, komas: 5 },
  { name: 'aeu-#8', glyph: 'accidentalBuyukMucennebSharp', codePoint: 0xe447, komas: 8 },
] as const

/**
 * The names stay exact here because the table is declared as const.
 */
export type AeuAccidental = (typeof aeuSigns)[number]['name']

export const AEU_ACCIDENTALS: readonly {
  name: AeuAccidental
  glyph: string
  codePoint: number
  komas: number
}[] = aeuSigns

/**
 * The shifts of the signs above, with 0 for a note that carries none.
 */
export const AEU_KOMA_STEPS = [-8, -5, -4, -1, 0, 1, 4, 5, 8] as const

/** Commas above G; pitch 0 is G4, so from C on a letter belongs to the next octave. */
export const AEU_LETTERS: readonly { letter: StaffLetter; koma: number; octaveShift: 0 | 1 }[] = [
  { letter: 'G', koma: 0, octaveShift: 0 },
  { letter: 'A', koma: 9, octaveShift: 0 },
  { letter: 'B', koma: 18, octaveShift: 0 },
  { letter: 'C', koma: 22, octaveShift: 1 },
  { letter: 'D', koma: 31, octaveShift: 1 },
  { letter: 'E', koma: 40, octaveShift: 1 },
  { letter: 'F', koma: 44, octaveShift: 1 },
]

/**
 * Only an exact shift has a sign: -5 gives aeu-b5, while 0 and 2 give null.
 */
export function aeuAccidentalName(komas: number): AeuAccidental | null {
  return AEU_ACCIDENTALS.find((sign) => sign.komas === komas)?.name ?? null
}

export function isAeuAccidental(name: string | null | undefined): name is AeuAccidental {
  // For null or undefined the optional call gives undefined, and the comparison turns that into a
  // plain false.
  return name?.startsWith('aeu-') === true
}

/**
 * After the shared prefix a flat has b and a sharp has #, so aeu-b4 passes and aeu-#4 does not.
 */
export function isAeuFlat(name: string | null | undefined): boolean {
  return name?.startsWith('aeu-b') === true
}

/** The sign with its character in the notation font. */
export function aeuGlyph(name: AeuAccidental) {
  const sign = AEU_ACCIDENTALS.find((each) => each.name === name)
  return sign && { ...sign, character: String.fromCodePoint(sign.codePoint) }
}
