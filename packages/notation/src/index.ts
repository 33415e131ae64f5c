export {
  AEU_ACCIDENTALS,
  AEU_KOMA_STEPS,
  AEU_LETTERS,
  type AeuAccidental,
  aeuAccidentalName,
  aeuGlyph,
  isAeuAccidental,
  isAeuFlat,
} from './aeu'
export * from './columns'
export { splitAtBeats } from './durations'
export {
  FLAT_ORDER,
  keyAccidentalOf,
  keyAccidentalPosition,
  keyNameOf,
  keySignatureFor,
  SHARP_ORDER,
} from './keySignature'
export { layoutStaff, STAFF_LAYOUT_CACHE_LIMIT } from './layout'
export { NATURAL_LETTERS, NATURAL_SEMITONES, type StaffLetter } from './letters'
export { STAFF_LOSSES, type StaffLoss, type StaffLossCode } from './losses'
export { itemAtStep, measureWidth } from './measure'
export type * from './model'
export { spellAeu, spellDegree, spellEdo12 } from './spelling'
export * from './views'
