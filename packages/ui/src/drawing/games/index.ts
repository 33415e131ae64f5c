export { Audience } from './Audience'
export { BassClef, TrebleClef } from './clefs'
export { Clock, Depot, Puff, Rock, Tuft } from './scenery'
export { boxPath, discPath, Rod, SHEET_INK, Stroke } from './shapes'
