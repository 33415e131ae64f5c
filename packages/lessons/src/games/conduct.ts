/*
 * Defines a conducting game with five to eight degrees and one of three tasks, and checks its
 * degrees against the level.
 */
import * as s from '../schema'
import { asShown, degree, game, on, outsideLevel } from './kit'

export const conductGame = game({
  schema: s.strictObject({
    kind: s.literal('conduct'),
    degrees: s.array(degree).min(5).max(8),
    task: s.enum(['accel', 'quiet', 'steady']),
    own: s.boolean().optional(),
    fromLesson: on,
  }),
  minutes: 2.5,
  check({ degrees, own, fromLesson }, { allowed, report }) {
    if (outsideLevel(degrees, allowed)) report('conduct derecesi basamakta yok')
    // The flag depends on own; a missing own and false are refused alike.
    if (fromLesson && !own) report('conduct fromLesson yalnız own ile')
  },
})

export const conductWay = asShown
