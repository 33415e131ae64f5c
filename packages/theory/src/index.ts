export {
  cycleById,
  DEFAULT_CATALOG,
  FULL_CATALOG,
  levelById,
  loadCatalog,
  namingById,
  pitchSystemById,
} from './catalog'
export { applyDegreeColorVars, colorOfDegree, hasDarkText } from './colors'
export { frequencyOf } from './frequency'
export { NATURAL_LETTERS, type StaffLetter } from './letters'
export { isMainLevel, LEVEL_IDS, type LevelId, MAIN_LEVELS, type MainLevel } from './levelId'
export {
  defaultNamingFor,
  localizedName,
  NAMING_OPTIONS,
  noteNameFor,
  regionForLanguage,
} from './names'
export { cyclesForLevel, microtonalScales, REGIONS, scalesForLevel } from './offers'
export {
  GRID_ROW_SHIFT,
  GRID_SIZES,
  orderPadCells,
  PAD_KEYS,
  PAD_LAYOUTS,
  padLayoutCells,
} from './pads'
export { levelRows } from './rows'
export { degreeOfPitch, pitchOfDegree, resolveScale, tonicOf } from './scales'
export { FLAT_ORDER, fifthsOf, SHARP_ORDER, spellPitch } from './spelling'
export {
  cycleIdOfTime,
  groupStarts,
  parseStepValue,
  timeOfCycle,
  timeSignatureOf,
} from './time'
export type * from './types'
