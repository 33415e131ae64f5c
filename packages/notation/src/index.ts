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
  keyAccidentalOf,
  keyAccidentalPosition,
  keyNameOf,
  keySignatureFor,
} from './keySignature'
export { layoutStaff, STAFF_LAYOUT_CACHE_LIMIT } from './layout'
export { STAFF_LOSSES, type StaffLoss, type StaffLossCode } from './losses'
export { itemAtStep, measureWidth } from './measure'
export type * from './model'
export { spellAeu, spellEdo12 } from './spelling'
export * from './views'
