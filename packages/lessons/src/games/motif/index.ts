/*
 * Joins the motif games into one family and passes on everything their modules export. Each kind
 * is listed once with its level schema and once with its level check, under the same name in both
 * places. Callers can thus ask whether a game belongs here, and have it checked, without knowing
 * the single kinds.
 */
import { byLevel, gameFamily, ofLevels, seedUpTo } from '../kit'
import { anchorLevelSchema, checkAnchorLevel } from './anchor'
import { checkHuntLevel, huntLevelSchema } from './hunt'
import {
  checkMoodsortLevel,
  checkWeatherLevel,
  moodsortLevelSchema,
  weatherLevelSchema,
} from './moods'
import { checkStampLevel, stampLevelSchema } from './stamp'
import { checkSwapLevel, swapLevelSchema } from './swap'

export * from './anchor'
export * from './hunt'
export * from './moods'
export * from './stamp'
export * from './swap'

/**
 * One seed rule, shared by the two kinds below that add a seed next to their levels.
 */
const seed = seedUpTo(999_999)

/**
 * A new kind needs an entry in both arguments. The word tur goes into the messages, as in "stamp
 * tur 1: ...".
 */
export const motifFamily = gameFamily(
  [
    ofLevels('stamp', stampLevelSchema),
    ofLevels('hunt', huntLevelSchema),
    ofLevels('weather', weatherLevelSchema),
    ofLevels('moodsort', moodsortLevelSchema).extend({ seed }),
    ofLevels('anchor', anchorLevelSchema).extend({ seed }),
    ofLevels('swap', swapLevelSchema),
  ],
  {
    stamp: byLevel('tur', checkStampLevel),
    hunt: byLevel('tur', checkHuntLevel),
    weather: byLevel('tur', checkWeatherLevel),
    moodsort: byLevel('tur', checkMoodsortLevel),
    anchor: byLevel('tur', checkAnchorLevel),
    swap: byLevel('tur', checkSwapLevel),
  },
)
/**
 * Both functions are taken off the family object and called on their own, so they must not rely on
 * this.
 */
export const { includes: isMotifGame, check: checkMotifGame } = motifFamily
