/*
 * Defines a game of painting beats on a track of squares, and checks that what is asked for fits
 * on the track. A long beat takes two squares and a short one takes one. The check turns pattern,
 * count and rest into squares and compares them with the room that is left.
 */
import * as s from '../schema'
import { asShown, degree, game, outsideLevel } from './kit'

export const PAINT_DRUMS = ['kick', 'clap', 'shaker'] as const

const DEFAULT_TRACK = 8

function patternSquares(pattern: string): number {
  return [...pattern].reduce((squares, letter) => squares + (letter === 'l' ? 2 : 1), 0)
}

export const paintGame = game({
  schema: s.strictObject({
    kind: s.literal('paint'),
    steps: s.int().min(4).max(12).optional(),
    pattern: s.pattern(/^[ls]{2,6}$/).optional(),
    count: s.int().min(2).max(6).optional(),
    rest: s.boolean().optional(),
    startOnOne: s.boolean().optional(),
    degree: degree.optional(),
    drum: s.enum(PAINT_DRUMS).optional(),
  }),
  minutes: 2.5,
  check({ steps = DEFAULT_TRACK, pattern, count, rest, startOnOne, degree }, { allowed, report }) {
    // A rest needs at least one square to stay empty, so the beats get one square less.
    const room = rest ? steps - 1 : steps
    // At least one demand must be set, or there would be nothing to judge. A rest of false counts
    // as no demand.
    if (!pattern && !count && !rest && !startOnOne)
      report('paint için pattern, count, rest ya da startOnOne gerekir')
    if (pattern && patternSquares(pattern) > room) report('paint pattern steps karesine sığmıyor')
    // The count is a number of beats, so it is compared with the letters and not with the squares:
    // lsl goes with 3, not 5.
    if (pattern && count && count !== pattern.length)
      report('paint count pattern uzunluğuyla aynı olmalı')
    if (count && count > room) report('paint count (ve rest) steps karesine sığmıyor')
    // An omitted degree arrives here as undefined and raises no report.
    if (outsideLevel([degree], allowed)) report('paint derecesi basamakta yok')
  },
})

export const paintWay = asShown
