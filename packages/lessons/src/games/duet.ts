/*
 * Describes the duet game: the schema bounds each field by itself, then the check compares the
 * fields with one another and with the degrees the level allows. A broken rule is reported and the
 * check goes on, so one game can give several messages.
 */
import * as s from '../schema'
import { asShown, degree, game, hasRepeats, outsideLevel } from './kit'

export const duetGame = game({
  schema: s.strictObject({
    kind: s.literal('duet'),
    degrees: s.array(degree).min(2).max(8),
    rounds: s.int().min(1).max(5),
    questionLen: s.int().min(2).max(6).optional(),
    tolerance: s.enum([0, 1]).optional(),
    endOn: degree.optional(),
    questions: s.array(s.array(degree).min(2).max(6)).min(1).max(5).optional(),
  }),
  minutes: 2.5,
  check({ degrees, rounds, questions, endOn: home = 1 }, { allowed, report }) {
    if (hasRepeats(degrees)) report('duet degrees tekrarsız olmalı')
    if (outsideLevel([...degrees, home, ...(questions ?? []).flat()], allowed))
      report('duet derecesi basamakta yok')
    if (questions && questions.length !== rounds) report('duet questions sayısı rounds olmalı')
    if (questions?.some((question) => question[question.length - 1] === home))
      report('duet sorusu ev sesiyle (endOn) bitmemeli: cevap çözülecek bir şey bulsun')
    // Applies only when no questions are given. With endOn left at 1, degrees [1, 3] leave just
    // the 3, one too few.
    if (!questions && degrees.filter((degree) => degree !== home).length < 2)
      report('duet degrees endOn dışında en az iki derece içermeli')
  },
})

export const duetWay = asShown
