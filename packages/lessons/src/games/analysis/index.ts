/*
 * Joins four listening games into one family, pairing the schema of each game's levels with the
 * check that runs on them. The keys of the second table match the kinds named in the first, so a
 * new game needs both.
 */
import { byLevel, gameFamily, withLevels } from '../kit'
import { checkHideLevel, hideLevelSchema } from './hide'
import { checkLineupLevel, lineupFields, lineupLevelSchema } from './lineup'
import { checkMapLevel, mapLevelSchema } from './map'
import { checkSandwichLevel, sandwichLevelSchema } from './sandwich'

export * from './hide'
export * from './lineup'
export * from './map'
export * from './sandwich'
export * from './sections'

export const analysisFamily = gameFamily(
  [
    withLevels('lineup', lineupLevelSchema).extend(lineupFields),
    withLevels('hide', hideLevelSchema),
    withLevels('sandwich', sandwichLevelSchema),
    withLevels('map', mapLevelSchema, 5),
  ],
  {
    lineup: byLevel('seviye', checkLineupLevel),
    hide: byLevel('seviye', checkHideLevel),
    sandwich: byLevel('seviye', checkSandwichLevel),
    map: byLevel('seviye', checkMapLevel),
  },
)
/**
 * Both functions are taken off the family object, so they must work without it as `this`.
 */
export const { includes: isAnalysisGame, check: checkAnalysisGame } = analysisFamily
