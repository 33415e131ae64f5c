/*
 * Defines a count-in game of one or more levels with optional settings. Its whole check beyond the
 * schema is to refuse a given tune.
 */
import * as s from '../schema'
import { asShown, game, on, refusePlay, withLevels } from './kit'

const levelSchema = s.strictObject({
  beats: s.enum([3, 4]).optional(),
  bpm: s.int().min(50).max(140).optional(),
  keep: s.int().min(4).max(16).optional(),
  hold: on,
})
export type CountinLevel = s.infer<typeof levelSchema>

export const countinGame = game({
  schema: withLevels('countin', levelSchema),
  minutes: { first: 1.8, further: 1.3 },
  check: refusePlay,
})

export const countinWay = asShown
