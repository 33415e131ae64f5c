/*
 * Describes the freeze game, a pattern of beats and rests, and turns that pattern into the tap
 * times that win it.
 */
import * as s from '../schema'
import { game, on, refusePlay, tapTimes, type Way } from './kit'

export const freezeGame = game({
  schema: s.strictObject({
    kind: s.literal('freeze'),
    pattern: s
      .array(s.enum([0, 1]))
      .min(6)
      .max(16),
    minShare: s.number().min(0.5).max(1).optional(),
    windowMs: s.int().min(80).max(400).optional(),
    blind: on,
  }),
  minutes: 2,
  check(game, step) {
    refusePlay(game, step)
    const beats = game.pattern.filter((cell) => cell === 1).length
    // Six cells with one beat or with six beats both fail; two to five beats pass.
    if (beats < 2 || beats === game.pattern.length)
      step.report('freeze pattern en az 2 vuruş ve 1 sus içermeli')
  },
})

export const freezeWay: Way<typeof freezeGame> = ({ pattern }, { beatMs }) =>
  tapTimes(
    pattern.map((cell) => cell || -1),
    beatMs,
  )
