/*
 * Checks a contour to draw and searches for the bands where such a line can turn. The search works
 * on band positions rather than degrees, and turns a position back into a degree to compare it
 * with endOn.
 */
import * as s from '../schema'
import {
  byPitch,
  countUp,
  degree,
  findList,
  game,
  hasRepeats,
  lastOf,
  outsideLevel,
  type Way,
} from './kit'

export const drawGame = game({
  schema: s.strictObject({
    kind: s.literal('draw'),
    contour: s.enum(['up', 'down', 'arch', 'valley', 'wave']),
    degrees: s.array(degree).min(3).max(8).optional(),
    steps: s.int().min(4).max(12).optional(),
    minTravel: s.int().min(1).max(3).optional(),
    endOn: degree.optional(),
  }),
  minutes: 2,
  check({ degrees, endOn }, { allowed, report }) {
    if (degrees && hasRepeats(degrees)) report('draw degrees tekrarsız olmalı')
    if (outsideLevel([...(degrees ?? []), endOn ?? 1], allowed))
      report('draw derecesi basamakta yok')
    if (endOn && degrees && !degrees.includes(endOn)) report('draw endOn degrees içinde olmalı')
  },
})

/** The bands in which the drawn line turns, its two ends among them. */
export const drawWay: Way<typeof drawGame> = (game, { pads }) => {
  const bands = byPitch(game.degrees ?? pads)
  // Five bands or more ask for moves of at least two bands by default, fewer for one.
  const { contour, minTravel = bands.length >= 5 ? 2 : 1, endOn } = game
  const moves = { up: [1], down: [-1], arch: [1, -1], valley: [-1, 1], wave: [1, -1, 1] }[contour]
  // Multiplying by the direction makes a right move positive: an arch through bands 0, 2, 0
  // travels 2 both times.
  const travels = (line: number[], side: number) =>
    moves.every((move, i) => (line[i + 1] - line[i]) * move * side >= minTravel)
  return findList(countUp(0, bands.length - 1), [moves.length + 1], (line) => {
    // A wave may also begin downwards, so its mirror image counts.
    const isShaped = travels(line, 1) || (contour === 'wave' && travels(line, -1))
    // Without endOn the last band is compared with itself, so any end passes.
    return isShaped && bands[lastOf(line)] === (endOn ?? bands[lastOf(line)])
  })
}
