/*
 * Joins five kinds of game into one family, pairing their schemas with checks keyed by kind. Four
 * pairs come from the neighbouring modules, which are exported again here; clap is defined in
 * place.
 */
import * as z from '../../schema'
import { gameFamily, refusePlay, rhythmSquares } from '../kit'
import { canonSchema, checkCanon } from './canon'
import { checkPattern, patternSchema } from './pattern'
import { checkStory, storySchema } from './story'
import { checkTower, towerSchema } from './tower'

export * from './canon'
export * from './pattern'
export * from './story'
export * from './tower'

const clapSchema = z.strictObject({
  kind: z.literal('clap'),
  pattern: z.array(rhythmSquares).min(2).max(12),
  tolMs: z.int().min(120).max(500).optional(),
})
export type ClapGame = z.infer<typeof clapSchema>

export const buildFamily = gameFamily(
  [towerSchema, storySchema, patternSchema, canonSchema, clapSchema],
  {
    tower: checkTower,
    story: checkStory,
    pattern: checkPattern,
    canon: checkCanon,
    // Positive entries count as beats, so [4, -4] has one and is reported.
    clap(game, step) {
      if (game.pattern.filter((squares) => squares > 0).length < 2)
        step.report('clap en az iki vuruş içermeli')
      refusePlay(game, step)
    },
  },
)
export const { includes: isBuildGame, check: checkBuildGame } = buildFamily
