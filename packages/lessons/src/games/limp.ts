/*
 * Defines the limp game, whose grouping is made of 2s and 3s, and a trap for groupings that do not
 * end on their one longest group. The check and the trap both walk the expanded levels and fall
 * back to the same default, so a level without a grouping is judged as 2, 2, 2, 3.
 */
import * as s from '../schema'
import {
  asShown,
  expandLevels,
  game,
  on,
  refusePlay,
  squaresOf,
  type Trap,
  withLevels,
} from './kit'

export const DEFAULT_GROUPING = [2, 2, 2, 3]

const levelSchema = s.strictObject({
  grouping: s
    .array(s.enum([2, 3]))
    .min(3)
    .max(5)
    .optional(),
  bars: s.int().min(1).max(6).optional(),
  hide: on,
  accent: s.enum(['groups', 'bar']).optional(),
})
export type LimpLevel = s.infer<typeof levelSchema>

export const limpGame = game({
  schema: withLevels('limp', levelSchema),
  minutes: { first: 2, further: 1.5 },
  check(game, step) {
    refusePlay(game, step)
    for (const { grouping = DEFAULT_GROUPING } of expandLevels(game))
      if (squaresOf(grouping) < 7 || squaresOf(grouping) > 11)
        step.report('limp grouping toplamı 7-11 olmalı')
  },
})

export const limpWay = asShown

export const limpTrap: Trap<typeof limpGame> = (game) =>
  expandLevels(game).some(({ grouping = DEFAULT_GROUPING }) => {
    // The copy is needed because reverse works in place and would turn the game's own grouping
    // around. For 3, 2, 2 the last group is 2 and the earlier 3 is not shorter, so the message
    // comes back; 2, 2, 3 gives false. A tie at the end, as in 2, 3, 3, is caught too.
    const [long, ...others] = [...grouping].reverse()
    return others.some((group) => group >= long)
  }) && 'uzun grup sonda durmalı'
