export { Audience } from './Audience'
export { BassClef, TrebleClef } from './clefs'
export { PointingHand } from './hands'
export { Curtain, DrumPicture } from './pictures'
export { Strip } from './Strip'
export { Clock, Depot, Puff, Rock, Tuft } from './scenery'
export { boxPath, discPath, Rod, SHEET_INK, Stroke } from './shapes'
export {
  type Arrow,
  type Contour,
  DieFace,
  type LabelShape,
  Sign,
  type StampMark,
  type Strength,
} from './signs'
export { LeftEngine, TrainEngine, TrainWagon, WAGON_SQUARE, Wheel } from './train'
export { Basket, RainCloud, Sky } from './weather'
