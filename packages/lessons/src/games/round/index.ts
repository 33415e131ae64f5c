/*
 * Gathers the round games into one family and passes on the exports of their modules. Here
 * withLevels wraps the level schemas, so a game may give its fields directly or in a levels list,
 * and byLevel runs the matching check for each level.
 */
import { byLevel, gameFamily, withLevels } from '../kit'
import { bridgeLevelSchema, checkBridgeLevel } from './bridge'
import { chatLevelSchema, checkChatLevel } from './chat'
import { checkNewcolorLevel, newcolorLevelSchema } from './newcolor'
import { checkProofLevel, proofLevelSchema } from './proof'
import { checkPunctLevel, punctLevelSchema } from './punct'
import { checkTraceLevel, traceLevelSchema } from './trace'

export * from './bridge'
export * from './chat'
export * from './newcolor'
export * from './proof'
export * from './punct'
export * from './trace'

/**
 * The names in the second argument must match the kinds in the first, since they tie a check to
 * its schema.
 */
export const roundFamily = gameFamily(
  [
    withLevels('chat', chatLevelSchema),
    withLevels('punct', punctLevelSchema),
    withLevels('bridge', bridgeLevelSchema),
    withLevels('newcolor', newcolorLevelSchema),
    withLevels('proof', proofLevelSchema),
    withLevels('trace', traceLevelSchema),
  ],
  {
    chat: byLevel('tur', checkChatLevel),
    punct: byLevel('tur', checkPunctLevel),
    bridge: byLevel('tur', checkBridgeLevel),
    newcolor: byLevel('tur', checkNewcolorLevel),
    proof: byLevel('tur', checkProofLevel),
    trace: byLevel('tur', checkTraceLevel),
  },
)
export const { includes: isRoundGame, check: checkRoundGame } = roundFamily
