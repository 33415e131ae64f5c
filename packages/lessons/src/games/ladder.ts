/*
 * Defines the ladder game as a strict schema of three to six degrees, with a check that reports
 * repeated degrees and degrees outside the allowed ones. The two tests are independent, so one
 * ladder can earn both reports.
 */
import * as s from '../schema'
import { asShown, degree, game, hasRepeats, outsideLevel } from './kit'

export const ladderGame = game({
  schema: s.strictObject({
    kind: s.literal('ladder'),
    degrees: s.array(degree).min(3).max(6),
    order: s.enum(['up', 'down', 'heard']).optional(),
  }),
  minutes: 1.5,
  check({ degrees }, { allowed, report }) {
    if (hasRepeats(degrees)) report('ladder degrees tekrarsız olmalı')
    if (outsideLevel(degrees, allowed)) report('ladder derecesi basamakta yok')
  },
})

export const ladderWay = asShown
