/*
 * Works out the key signature of a scale and answers what it means for a letter, a key name or a
 * place on the staff. Comma scales bring their own list of signs; the others are reduced to a
 * number of fifths, negative for flats. The notation kept in the result tells later callers which
 * of the two they have.
 */
import {
  FLAT_ORDER,
  fifthsOf,
  NATURAL_LETTERS,
  resolveScale,
  type ScaleLike,
  SHARP_ORDER,
  type StaffLetter,
} from '@tuvo/theory'
import { type AeuAccidental, aeuAccidentalName } from './aeu'
import type { Clef, KeySignature, StaffKey } from './model'

/**
 * In order of fifths, from seven flats to seven sharps, so that the number of fifths plus 7 is the
 * index.
 */
const KEY_NAMES = 'Cb Gb Db Ab Eb Bb F C G D A E B F# C#'.split(' ')
const fifthsOfFirstName = -7

function isStaffLetter(letter: string): letter is StaffLetter {
  return NATURAL_LETTERS.some((each) => each === letter)
}

export function keySignatureFor(scale: ScaleLike, tonic: number): KeySignature {
  const row = resolveScale(scale)
  if (row.system === 'edo53') {
    // A sign is dropped if its commas have no name or its letter isn't one of the naturals.
    const accidentals = (row.keySignature?.accidentals ?? []).flatMap(({ letter, komas }) => {
      const accidental = aeuAccidentalName(komas)
      return accidental && isStaffLetter(letter) ? [{ letter, accidental, komas }] : []
    })
    return { notation: 'aeu', accidentals }
  }
  // 2 takes the first two sharps, F and C; -3 the first three flats, B, E and A; 0 takes none.
  const fifths = fifthsOf(row, tonic)
  const [letters, accidental] =
    fifths > 0 ? ([SHARP_ORDER, '#'] as const) : ([FLAT_ORDER, 'b'] as const)
  return {
    notation: 'edo12',
    fifths,
    accidentals: letters.slice(0, Math.abs(fifths)).map((letter) => ({ letter, accidental })),
  }
}

export function keyAccidentalOf(
  keySignature: KeySignature,
  letter: StaffLetter,
): '#' | 'b' | AeuAccidental | null {
  return keySignature.accidentals.find((sign) => sign.letter === letter)?.accidental ?? null
}

/** The major key of the same signature; null in the comma system. */
export function keyNameOf(keySignature: KeySignature): string | null {
  if (keySignature.notation === 'aeu') return null
  // -3 gives index 4, which is Eb. Fifths beyond the list are answered with C.
  return KEY_NAMES[keySignature.fifths - fifthsOfFirstName] ?? 'C'
}

type Octaves = Record<StaffLetter, number>
/**
 * Octaves in the treble clef; the bass clef has the same pattern two octaves lower, so F sharp
 * moves from F5 to F3.
 */
const sharpOctaves: Octaves = { F: 5, C: 5, G: 5, D: 5, A: 4, E: 5, B: 4 }
const flatOctaves: Octaves = { B: 4, E: 5, A: 4, D: 5, G: 4, C: 5, F: 4 }

/** Where a sign of the key signature stands on the staff. */
export function keyAccidentalPosition(
  letter: StaffLetter,
  accidental: string,
  clef: Clef,
): Pick<StaffKey, 'letter' | 'octave'> {
  // Covers the plain 'b' and comma flats such as 'aeu-b1'; whatever else comes is placed like a
  // sharp.
  const isFlat = accidental.startsWith('b') || accidental.startsWith('aeu-b')
  const octave = (isFlat ? flatOctaves : sharpOctaves)[letter]
  return { letter, octave: clef === 'bass' ? octave - 2 : octave }
}
