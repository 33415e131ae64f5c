/*
 * Gathers the puzzle games into one family and passes on the exports of their modules, so that
 * users can import levels and helpers from here. Each kind is listed with its level schema and,
 * under the same name, with its level check, which byLevel wraps.
 */
import { byLevel, gameFamily, ofLevels } from '../kit'
import { arrowsLevelSchema, checkArrowsLevel } from './arrows'
import { checkClimbLevel, climbLevelSchema } from './climb'
import { checkEndingLevel, endingLevelSchema } from './ending'
import { checkHoldLevel, holdLevelSchema } from './hold'
import { checkNestLevel, nestLevelSchema } from './nest'
import { checkTrainLevel, trainLevelSchema } from './train'

export * from './arrows'
export * from './climb'
export * from './ending'
export * from './hold'
export * from './nest'
export * from './steps'
export * from './train'

/**
 * A new kind has to be added in both arguments, with the same name in each.
 */
export const puzzleFamily = gameFamily(
  [
    ofLevels('nest', nestLevelSchema),
    ofLevels('ending', endingLevelSchema),
    ofLevels('train', trainLevelSchema),
    ofLevels('hold', holdLevelSchema),
    ofLevels('climb', climbLevelSchema),
    ofLevels('arrows', arrowsLevelSchema),
  ],
  {
    nest: byLevel('turu', checkNestLevel),
    ending: byLevel('turu', checkEndingLevel),
    train: byLevel('turu', checkTrainLevel),
    hold: byLevel('turu', checkHoldLevel),
    climb: byLevel('turu', checkClimbLevel),
    arrows: byLevel('turu', checkArrowsLevel),
  },
)
/**
 * The family's members get names of their own here, so they can be exported beside those of other
 * families.
 */
export const { includes: isPuzzleGame, check: checkPuzzleGame } = puzzleFamily
