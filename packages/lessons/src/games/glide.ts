/*
 * Describes the glide game, in which a finger slides over stones in an order set by the task. One
 * function works out that route, and everything else leans on it: the check refuses a game without
 * a route, the solver returns it as the answer, and the trap looks through it for stones that look
 * alike.
 */
import * as s from '../schema'
import {
  byPitch,
  degree,
  EIGHT_LOOKS_LIKE_ONE,
  game,
  hasRepeats,
  outsideLevel,
  type Trap,
  type Way,
} from './kit'

export const GLIDE_TASKS = ['up', 'down', 'upDown', 'downUp', 'skip'] as const

const schema = s.strictObject({
  kind: s.literal('glide'),
  degrees: s.array(degree).min(3).max(8),
  task: s.enum(GLIDE_TASKS),
  from: degree.optional(),
  to: degree.optional(),
})
export type GlideGame = s.infer<typeof schema>

/** The stones the finger slides over, in order; nothing when the task can't be done. */
export function glideRoute(game: Omit<GlideGame, 'kind'>): number[] | undefined {
  // Start and end are then handled as places in this sorted list, whatever order the game gives.
  const stones = byPitch(game.degrees)
  const startsHigh = game.task === 'down' || game.task === 'downUp'
  const [lowest, highest] = [stones[0], stones[stones.length - 1]]
  const from = stones.indexOf(game.from ?? (startsHigh ? highest : lowest))
  const to = stones.indexOf(game.to ?? (startsHigh ? lowest : highest))
  // Catches a from or to that isn't a stone, equal ends, and ends that run against the task, such
  // as up from 5 to 1.
  if (from < 0 || to < 0 || (startsHigh ? from <= to : from >= to)) return undefined
  const stretch = stones.slice(Math.min(from, to), Math.max(from, to) + 1)
  if (startsHigh) stretch.reverse()
  // An even stretch would end one stone short of the goal: skipping from 1 to 4 gives 1, 3.
  if (game.task === 'skip' && stretch.length % 2 === 0) return undefined
  const way = game.task === 'skip' ? stretch.filter((_, i) => i % 2 === 0) : stretch
  const isRoundTrip = game.task === 'upDown' || game.task === 'downUp'
  const route = isRoundTrip ? [...way, ...way.slice(0, -1).reverse()] : way
  // Two stones are too few, so up from 1 to 2 has no route, while upDown over the same pair gives
  // 1, 2, 1 and passes.
  return route.length < 3 ? undefined : route
}

export const glideGame = game({
  schema,
  minutes: 2,
  check(game, { allowed, report }) {
    if (hasRepeats(game.degrees)) report('glide degrees tekrarsız olmalı')
    if (outsideLevel(game.degrees, allowed)) report('glide derecesi basamakta yok')
    if (!glideRoute(game)) report('glide görevi degrees/from/to ile çözülemiyor')
  },
})

export const glideWay: Way<typeof glideGame> = glideRoute

/**
 * Looks at the route and not at the degrees: with stones 1, 3, 5, 8 and to set to 5 the 8 isn't
 * reached and nothing is reported.
 */
export const glideTrap: Trap<typeof glideGame> = (game) => {
  const route = glideRoute(game) ?? []
  return route.includes(1) && route.includes(8) && EIGHT_LOOKS_LIKE_ONE
}
