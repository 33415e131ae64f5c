/*
 * Describes the gap game, which hides notes of the step's own tune and offers them among wrong
 * ones. The check therefore starts from the tune and goes on to the holes and the distractors.
 */
import * as s from '../schema'
import { asShown, degree, degreesOf, game, hasRepeats, on, outsideLevel } from './kit'

export const gapGame = game({
  schema: s.strictObject({
    kind: s.literal('gap'),
    holes: s.array(s.int().min(0).max(31)).min(1).max(2),
    distractors: s.array(degree).min(1).max(3),
    blind: on,
  }),
  minutes: 2,
  check({ holes, distractors }, { play, allowed, report }) {
    if (!play || play.length < 3) return report('gap için en az 3 notalı play gerekir')
    const degrees = degreesOf(play)
    if (outsideLevel(degrees, allowed)) report('gap play notası basamakta yok')
    if (hasRepeats(holes)) report('gap holes tekrarsız olmalı')
    // Holes are places counted from 0 in the tune. A place past the end gives undefined, and
    // neither that nor a rest passes the next line.
    const missing = holes.map((hole) => degrees[hole])
    if (!missing.every(Boolean)) return report('gap holes çalan bir notayı göstermeli')
    if (distractors.some((degree) => missing.includes(degree)))
      report('gap distractors doğru notayla aynı olamaz')
    if (hasRepeats(distractors)) report('gap distractors tekrarsız olmalı')
    // The Set counts a degree once even when two holes hide the same one: two hidden 2s with
    // distractors 4 and 5 make three candidates.
    const candidates = new Set([...missing, ...distractors])
    if (candidates.size < 3 || candidates.size > 4) report('gap aday taş sayısı 3-4 olmalı')
    if (outsideLevel(distractors, allowed)) report('gap distractors basamakta yok')
  },
})

export const gapWay = asShown
