import type { SectionLetter } from '@tuvo/kiremo'
import type { StaffLetter, TimeSignature } from '@tuvo/theory'
import type { AeuAccidental } from './aeu'
import type { StaffLoss } from './losses'

export type Clef = 'treble' | 'bass'
export type NoteValue = 'w' | 'h' | 'q' | '8' | '16'
export type StandardAccidental = '#' | 'b' | 'n' | '##' | 'bb'

export type KeySignature =
  | {
      notation: 'edo12'
      /** Sharps above zero, flats below. */
      fifths: number
      accidentals: { letter: StaffLetter; accidental: '#' | 'b' }[]
    }
  | {
      notation: 'aeu'
      accidentals: { letter: StaffLetter; accidental: AeuAccidental; komas: number }[]
    }

export interface StaffKey {
  letter: StaffLetter
  /** Middle C is C4. */
  octave: number
  /** Null where the key signature already says it. */
  accidental: StandardAccidental | AeuAccidental | null
  /** Commas away from the letter, in the comma system only. */
  komas?: number
}

export interface StaffRest {
  kind: 'rest'
  /** In steps from the beginning of the cycle. */
  start: number
  dur: NoteValue
  dots: 0
  /** The only rest of a section without notes. */
  wholeMeasure?: true
}

export interface StaffChord {
  kind: 'chord'
  start: number
  dur: NoteValue
  dots: 0 | 1
  /** The lowest pitch first. */
  keys: StaffKey[]
  tieToNext: boolean
  /** The degree of each key. */
  degreeLabels: number[]
}

export type StaffItem = StaffRest | StaffChord

export interface StaffMeasure {
  section: SectionLetter
  items: StaffItem[]
  /** The indexes of the items that share a beam. */
  beams: number[][]
}

/** Shared by all who ask for the same music: never changed. */
export interface StaffModel {
  clef: Clef
  keySignature: KeySignature
  timeSignature: TimeSignature
  measures: StaffMeasure[]
  losses: StaffLoss[]
}
