/*
 * Defines a game of joining ready-made tunes with bridges of stones, and works out whether it can
 * be won. The check refuses rules that clash with the slots or the allowed degrees. The way then
 * runs two nested searches for each level: wayOfLevel tries orders of the offered tunes, and
 * bridgeBetween looks for stones that join each neighbouring pair.
 */
import * as s from '../schema'
import {
  findList,
  game,
  isHomeDegree,
  lastOf,
  ofLevels,
  on,
  refusePlayBesideLevels,
  startersOn,
  throughLevels,
  type Way,
} from './kit'

const medleyRule = s.discriminatedUnion('type', [
  s.strictObject({ type: s.literal('steps'), max: s.int().min(1).max(3) }),
  s.strictObject({ type: s.literal('home') }),
  s.strictObject({ type: s.literal('count'), k: s.int().min(1).max(3) }),
])
export type MedleyRule = s.infer<typeof medleyRule>

const levelSchema = s.strictObject({
  pieces: s.enum([2, 3]),
  slots: s.int().min(1).max(3),
  rule: medleyRule,
})
export type MedleyLevel = s.infer<typeof levelSchema>

export const medleyGame = game({
  schema: ofLevels('medley', levelSchema).extend({ fromLesson: on }),
  minutes: { first: 2.8, further: 1.8 },
  check(game, step) {
    refusePlayBesideLevels(game, step)
    game.levels.forEach(({ rule, slots }, i) => {
      // A bridge has no more stones than slots, so a larger k could not be met by any bridge.
      if (rule.type === 'count' && rule.k > slots)
        step.report(`medley levels[${i}]: count k, slots'tan büyük olamaz`)
      if (rule.type === 'home' && !step.allowed.includes(1))
        step.report('medley home kuralı için 1 gerekir')
    })
  },
})

/**
 * The notes on either side matter only to the steps rule; home and count look at the stones alone.
 */
function bridgeBetween({ slots, rule }: MedleyLevel, from: number, to: number, pads: number[]) {
  // A bridge needs at least one stone but may leave slots free: two slots give the lengths 1 and
  // 2.
  const lengths = [1, 2, 3].slice(0, slots)
  return findList(pads, lengths, (stones) => {
    if (rule.type === 'home') return stones.some(isHomeDegree)
    if (rule.type === 'count') return stones.length === rule.k
    const line = [from, ...stones, to]
    // Because the first entry is sliced off, line[i] is the neighbour before stone. From 1 to 5
    // with a max of 2, a single stone 3 makes steps of 2 and 2 and passes, while 2 leaves a step
    // of 3 and fails.
    return line.slice(1).every((stone, i) => Math.abs(stone - line[i]) <= rule.max)
  })
}

/** Ready-made tunes in an order that bridges can join; not all of them are offered at once. */
function wayOfLevel(level: MedleyLevel, pads: number[]) {
  const canJoin = (left: number[], right: number[]) =>
    bridgeBetween(level, lastOf(left), right[0], pads) !== undefined
  // At most one tune more than needed is offered, but the limit is at least three: 2 pieces give 3
  // and 3 pieces give 4.
  const offered = startersOn(pads)?.slice(0, Math.max(3, level.pieces + 1)) ?? []
  return findList(offered, [level.pieces], (tunes) => {
    // Tunes are arrays and the Set compares them by reference, so one offered tune cannot fill two
    // places.
    const isNew = new Set(tunes).size === tunes.length
    return isNew && tunes.slice(1).every((tune, i) => canJoin(tunes[i], tune))
  })
}

export const medleyWay: Way<typeof medleyGame> = (game, { pads }) =>
  throughLevels(game, (level) => wayOfLevel(level, pads))
