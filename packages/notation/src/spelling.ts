/*
 * Chooses letter, octave and accidental for a pitch, in semitones or in commas. Both ways find a
 * letter first, write the distance from it as an accidental, and leave the sign out where the key
 * signature already has it. A readable spelling stored with a note overrides this in the semitone
 * system. The comma system may have to round, and then reports a loss.
 */
import {
  degreeOfPitch,
  resolveScale,
  type ScaleLike,
  type StaffLetter,
  spellPitch,
} from '@tuvo/theory'
import { AEU_KOMA_STEPS, AEU_LETTERS, aeuAccidentalName } from './aeu'
import { keyAccidentalOf } from './keySignature'
import type { StaffLossCode } from './losses'
import type { KeySignature, StaffKey, StandardAccidental } from './model'

/** Reads a spelling that a file prescribes, such as "Eb4". */
export function parseSpelling(text: string): StaffKey | null {
  const found = /^([A-G])(##|bb|#|b|n)?(-?\d+)?$/i.exec(text.trim())
  if (!found) return null
  const [, letter, accidental, octave] = found
  return {
    letter: letter.toUpperCase() as StaffLetter,
    octave: octave === undefined ? 4 : Number(octave),
    accidental: (accidental?.toLowerCase() as StandardAccidental | undefined) ?? null,
  }
}

/**
 * A plain letter is null. -2 has no row here, and spellEdo12 writes 'bb' for it.
 */
const writtenAlterations: Record<string, StandardAccidental | null> = {
  '0': null,
  '1': '#',
  '-1': 'b',
  '2': '##',
}

/** The sign to write at a note, given the one in the key signature. */
function besideKey(
  letter: StaffLetter,
  written: StandardAccidental | null,
  keySignature: KeySignature,
): StandardAccidental | null {
  const inKey = keyAccidentalOf(keySignature, letter)
  // With F sharp in the key, a written sharp needs no sign and a plain F gets 'n'.
  if (written === inKey) return null
  return written ?? 'n'
}

export function spellEdo12(
  p: number,
  scale: ScaleLike,
  tonic: number,
  keySignature: KeySignature,
  isRising: boolean,
  spell?: string,
): StaffKey {
  const prescribed = spell === undefined ? null : parseSpelling(spell)
  // Taken as it stands, without comparing it with p or the key signature. Text that cannot be read
  // falls through to the computed spelling.
  if (prescribed) return prescribed
  const row = resolveScale(scale)
  const isFlat = row.preferFlat === true || !isRising
  const { letter, alteration } = spellPitch(p, row, tonic, isFlat)
  const written = alteration in writtenAlterations ? writtenAlterations[alteration] : 'bb'
  // The octave belongs to the letter, not to the sound: p 60 written as B sharp has alteration 1,
  // and 59 gives octave 3.
  return {
    letter,
    octave: Math.floor((p - alteration) / 12) - 1,
    accidental: besideKey(letter, written, keySignature),
  }
}

/** The nearest item; of several that are equally near, the first. */
function nearest<Item>(items: readonly Item[], distanceOf: (item: Item) => number): Item {
  return items.reduce((best, item) => (distanceOf(item) < distanceOf(best) ? item : best))
}

export function nearestAeuKomas(offset: number): number {
  return nearest(AEU_KOMA_STEPS, (komas) => Math.abs(komas - offset))
}

export function spellAeu(
  p: number,
  scale: ScaleLike,
  tonic: number,
  keySignature: KeySignature,
  losses: Set<StaffLossCode>,
): StaffKey {
  const row = resolveScale(scale)
  // Rounding down keeps koma within 0 to 52 below zero too: p -9 gives octave index -1 and koma
  // 44.
  const octaveIndex = Math.floor(p / 53)
  const koma = p - 53 * octaveIndex
  const { degree, inScale } = degreeOfPitch(p, row, tonic)
  // In a seven-note scale on tonic 0 the degree fixes the letter, even if another letter is
  // nearer. Other pitches take the nearest one.
  const {
    letter,
    octaveShift,
    koma: letterKoma,
  } = inScale && row.degrees.length === 7 && tonic === 0
    ? AEU_LETTERS[degree - 1]
    : nearest(AEU_LETTERS, (each) => Math.abs(each.koma - koma))
  const offset = koma - letterKoma
  const komas = nearestAeuKomas(offset)
  if (komas !== offset) losses.add('aeu-approx')

  const written = aeuAccidentalName(komas)
  const inKey = keyAccidentalOf(keySignature, letter)
  return {
    letter,
    octave: 4 + octaveIndex + octaveShift,
    accidental: written === inKey ? null : (written ?? 'n'),
    komas,
  }
}
