/*
 * Describes the elevator game, whose rounds each carry a list of routes. The check spreads the
 * game into its rounds and looks at the routes one by one, both for degrees off the level and for
 * a floor named twice in a row.
 */
import * as s from '../schema'
import {
  asShown,
  degree,
  expandLevels,
  game,
  on,
  outsideLevel,
  refusePlay,
  repeatsAtOnce,
  withLevels,
} from './kit'

const levelSchema = s.strictObject({
  routes: s.array(s.array(degree).min(1).max(3)).min(1).max(6).optional(),
  blind: on,
})
export type ElevatorLevel = s.infer<typeof levelSchema>

export const elevatorGame = game({
  schema: withLevels('elevator', levelSchema),
  minutes: { first: 2, further: 1.5 },
  check(game, step) {
    refusePlay(game, step)
    for (const { routes } of expandLevels(game)) {
      // Optional in the schema, so it is asked for here; the return ends the check for later
      // rounds too.
      if (!routes) return step.report('elevator her tur için routes gerekir')
      for (const route of routes) {
        if (outsideLevel(route, step.allowed))
          step.report('elevator yolunda basamakta olmayan derece var')
        if (repeatsAtOnce(route)) step.report('elevator yolunda aynı kat art arda')
      }
    }
  },
})

export const elevatorWay = asShown
