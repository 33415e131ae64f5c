export { Audience } from './Audience'
export { BassClef, TrebleClef } from './clefs'
export { boxPath, discPath, Rod, SHEET_INK, Stroke } from './shapes'
