import { NATURAL_LETTERS } from '@tuvo/theory'
import { aeuGlyph, isAeuAccidental } from '../aeu'
import type { Clef, NoteValue, StaffItem, StaffKey } from '../model'
import { Accidental, Dot, type Stave, StaveNote } from './library'
import type { Sign } from './signs'

export function engravingDuration(duration: NoteValue, isRest: boolean): string {
  return isRest ? `${duration}r` : duration
}

// A file may hold any pitch. Far beyond hearing, its ledger lines would never end.
const LOWEST_OCTAVE = -1
const HIGHEST_OCTAVE = 10

export function engravingKey({ letter, octave }: Pick<StaffKey, 'letter' | 'octave'>): string {
  const drawn = Math.min(HIGHEST_OCTAVE, Math.max(LOWEST_OCTAVE, octave))
  return `${letter.toLowerCase()}/${drawn}`
}

/** The height of a letter on a stave. */
export function heightOf(
  { letter, octave }: Pick<StaffKey, 'letter' | 'octave'>,
  clef: Clef,
  stave: Stave,
): number {
  const place = octave * 7 + NATURAL_LETTERS.indexOf(letter)
  const bottomLine = clef === 'treble' ? 4 * 7 + 2 : 2 * 7 + 4
  return stave.getYForNote(1 + (place - bottomLine) / 2)
}

export function signGlyph(sign: Sign): string {
  return isAeuAccidental(sign) ? (aeuGlyph(sign)?.character ?? '') : sign
}

// A whole rest hangs from the line above that on which the others are centred.
const restKeys = { treble: { whole: 'd/5', other: 'b/4' }, bass: { whole: 'f/3', other: 'd/3' } }

export function toEngravingNote(
  item: StaffItem,
  clef: Clef,
  signs: readonly (Sign | null)[],
): StaveNote {
  const isRest = item.kind === 'rest'
  const note = new StaveNote({
    clef,
    keys: isRest
      ? [restKeys[clef][item.dur === 'w' ? 'whole' : 'other']]
      : item.keys.map(engravingKey),
    duration: engravingDuration(item.dur, isRest),
    dots: item.dots,
    autoStem: !isRest,
  })
  signs.forEach((sign, key) => {
    if (sign) note.addModifier(new Accidental(signGlyph(sign)), key)
  })
  if (item.dots > 0) Dot.buildAndAttach([note], { all: true })
  return note
}
