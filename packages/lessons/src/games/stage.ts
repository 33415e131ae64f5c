/*
 * Defines a step that takes no play and whose order needs fromLesson; with play present, the order
 * rule is not looked at.
 */
import * as s from '../schema'
import { game, on, refusePlay, startersOn, type Way } from './kit'

export const stageGame = game({
  schema: s.strictObject({
    kind: s.literal('stage'),
    count: s.int().min(1).max(4),
    beat: on,
    fromLesson: on,
    order: s.literal('saved').optional(),
  }),
  minutes: 3.5,
  check(game, step) {
    if (step.play) refusePlay(game, step)
    else if (game.order && !game.fromLesson) step.report('stage order yalnız fromLesson ile')
  },
})

export const stageWay: Way<typeof stageGame> = ({ count }, { pads }) => startersOn(pads, count)
