/*
 * Describes a game that rewards the playing of a short tune, and works out whether a faultless run
 * can reach each level's goal.
 */
import * as s from '../schema'
import {
  checkTunes,
  game,
  levelTune,
  ofLevels,
  on,
  startersOn,
  throughLevels,
  type Way,
} from './kit'

export const APPLAUSE_WINDOW_MS = 300
export const APPLAUSE_GOAL = 0.7

const levelSchema = s.strictObject({
  tune: levelTune.optional(),
  bpm: s.int().min(40).max(160).optional(),
  steady: on,
  loud: s.enum(['start', 'middle', 'end']).optional(),
  goal: s.number().min(0.4).max(0.95).optional(),
})
export type ApplauseLevel = s.infer<typeof levelSchema>

export const applauseGame = game({
  schema: ofLevels('applause', levelSchema).extend({
    windowMs: s.int().min(150).max(500).optional(),
    fromLesson: on,
  }),
  minutes: { first: 3, further: 2 },
  check: checkTunes,
})

/** The applause for a run without a fault; steadiness is only heard in three notes or more. */
function wayOfLevel({ tune, steady, loud, goal = APPLAUSE_GOAL }: ApplauseLevel, pads: number[]) {
  // Without a tune of its own the level takes the first starter for these pads; if there is none,
  // it cannot be won.
  const chosen = tune ?? startersOn(pads)?.[0]
  if (!chosen) return undefined
  const asked = 2 + (steady ? 1 : 0) + (loud ? 1 : 0)
  // With `steady` and `loud` four points are asked. A tune of two notes reaches three of them, and
  // 0.75 passes the default goal.
  const reached = asked - (steady && chosen.length < 3 ? 1 : 0)
  return reached / asked >= goal && chosen
}

export const applauseWay: Way<typeof applauseGame> = (game, { pads }) =>
  throughLevels(game, (level) => wayOfLevel(level, pads))
