import {
  type Clef,
  keyAccidentalPosition,
  keySignatureFor,
  type StaffKey,
  spellEdo12,
} from '@tuvo/notation'
import { degreeOfPitch, NATURAL_LETTERS, type PitchRow, resolveScale, tonicOf } from '@tuvo/theory'
import { rowForDegree } from '../stones'
import type { TimedNote } from './timedTune'

/** Where the stones of a level stand on the staff. Steps count lines and spaces from the lowest line. */
export interface StaffMap {
  clef: Clef
  tonic: number
  /** Those that have a pad; 8 is the upper home. */
  degrees: number[]
  stepOf(degree: number): number | undefined
  degreeAt(step: number): number | undefined
  spell(degree: number): StaffKey | undefined
  keySig: { accidental: '#' | 'b'; step: number }[]
  /** The lowest and the highest step of a degree. */
  lo: number
  hi: number
}

const ALL_DEGREES = [1, 2, 3, 4, 5, 6, 7, 8]
const MIDDLE_C = 60
/** The lowest line, counted in letters from C of octave 0: E4 and G2. */
const lowestLine: Record<Clef, number> = { treble: 30, bass: 18 }

/**
 * Writes a pitch beside the key signature. Scales without seven tempered degrees stand on the
 * ladder from C, each degree on its own step.
 */
function spellOnStaff(pitch: number, scaleId: string, tonic: number): StaffKey {
  const scale = resolveScale(scaleId)
  const { degree, octave, inScale } = degreeOfPitch(pitch, scale, tonic)
  if (scale.system !== 'edo12' || !inScale || scale.degrees.length !== 7)
    return { letter: NATURAL_LETTERS[(degree - 1) % 7], octave: 4 + octave, accidental: null }
  return spellEdo12(pitch, scale, tonic, keySignatureFor(scale, tonic), true)
}

function stepOfKey({ letter, octave }: Pick<StaffKey, 'letter' | 'octave'>, clef: Clef): number {
  return octave * 7 + NATURAL_LETTERS.indexOf(letter) - lowestLine[clef]
}

/** Only tempered pitches tell how high they sound. */
function clefFor(pitches: number[], scaleId: string): Clef {
  if (pitches.length === 0 || resolveScale(scaleId).system !== 'edo12') return 'treble'
  const mean = pitches.reduce((sum, p) => sum + p, 0) / pitches.length
  return mean < MIDDLE_C ? 'bass' : 'treble'
}

export function buildStaffMap(rows: PitchRow[], scaleId: string): StaffMap {
  const tonic = rowForDegree(rows, 1)?.p ?? tonicOf(scaleId)
  const pads = ALL_DEGREES.flatMap((degree) => {
    const row = rowForDegree(rows, degree)
    return row ? [{ degree, p: row.p }] : []
  })
  const clef = clefFor(
    pads.map(({ p }) => p),
    scaleId,
  )
  const places = pads.map(({ degree, p }) => {
    const key = spellOnStaff(p, scaleId, tonic)
    return { degree, key, step: stepOfKey(key, clef) }
  })
  const placeOf = (degree: number) => places.find((place) => place.degree === degree)
  const steps = places.map(({ step }) => step)
  return {
    clef,
    tonic,
    degrees: places.map(({ degree }) => degree),
    stepOf: (degree) => placeOf(degree)?.step,
    degreeAt: (step) => places.find((place) => place.step === step)?.degree,
    spell: (degree) => placeOf(degree)?.key,
    keySig: keySignatureFor(scaleId, tonic).accidentals.flatMap(({ letter, accidental }) =>
      accidental === '#' || accidental === 'b'
        ? [{ accidental, step: stepOfKey(keyAccidentalPosition(letter, accidental, clef), clef) }]
        : [],
    ),
    lo: steps.length ? Math.min(...steps) : 0,
    hi: steps.length ? Math.max(...steps) : 8,
  }
}

/** A stone as the staff writes it; without a pad its place stays empty. */
export function writeNote(map: StaffMap, { d, long }: TimedNote) {
  return { step: map.stepOf(d) ?? null, long, accidental: map.spell(d)?.accidental }
}
