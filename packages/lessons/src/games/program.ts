/*
 * Defines a game of putting together a short programme under a few optional conditions, and offers
 * a sample way through its levels. Whether a way exists depends on the pads passed in, not on the
 * definition alone.
 */
import * as s from '../schema'
import { game, on, refusePlay, startersOn, throughLevels, type Way, withLevels } from './kit'

const levelSchema = s.strictObject({
  count: s.int().min(2).max(4).optional(),
  noFastPair: on,
  startQuiet: on,
  endLoud: on,
})
export type ProgramLevel = s.infer<typeof levelSchema>

export const programGame = game({
  schema: withLevels('program', levelSchema, 4).extend({ fromLesson: on }),
  minutes: { first: 3.5, further: 2.5 },
  check: refusePlay,
})

/**
 * A level without count is solved as if it asked for 3.
 */
export const programWay: Way<typeof programGame> = (game, { pads }) =>
  throughLevels(game, ({ count = 3 }) => startersOn(pads, count))
