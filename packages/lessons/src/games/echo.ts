/*
 * Describes the echo game and checks that its degrees are distinct, lie within the level and
 * contain the ending degree when one is named.
 */
import * as s from '../schema'
import { asShown, degree, game, hasRepeats, outsideLevel } from './kit'

export const echoGame = game({
  schema: s.strictObject({
    kind: s.literal('echo'),
    degrees: s.array(degree).min(2).max(8),
    rounds: s.int().min(1).max(8),
    start: s.int().min(1).max(4).optional(),
    endOn: degree.optional(),
  }),
  minutes: 1.3,
  check({ degrees, endOn }, { allowed, report }) {
    // A missing endOn goes in as undefined and must not count as outside.
    if (outsideLevel([...degrees, endOn], allowed)) report('echo derecesi basamakta yok')
    if (hasRepeats(degrees)) report('echo degrees tekrarsız olmalı')
    if (endOn && !degrees.includes(endOn)) report('endOn degrees içinde olmalı')
  },
})

export const echoWay = asShown
