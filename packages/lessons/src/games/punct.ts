/*
 * Decides which punctuation mark a tune asks for from its last note alone. The level check finds
 * the top degree once for all tunes of the level, marks each tune against it and wants at least
 * two different marks.
 */
import * as s from '../schema'
import {
  asShown,
  byLevel,
  degree,
  game,
  isHomeDegree,
  outsideLevel,
  phrase,
  type Report,
  withLevels,
} from './kit'

const levelSchema = s.strictObject({
  tunes: s.array(phrase).min(2).max(8).optional(),
  comma: s.boolean().optional(),
  top: degree.optional(),
})
export type PunctLevel = s.infer<typeof levelSchema>
export type PunctMark = 'question' | 'stop' | 'comma'

/** The degree on which a question ends when commas are in play. */
export function punctTopDegree(tunes: number[][], top?: number): number {
  // An 8 is skipped because a tune ending there gets a stop anyway, and the 1 gives a floor when
  // no other degree is left.
  return top ?? Math.max(1, ...tunes.flat().filter((degree) => degree !== 8))
}

export function punctMark(tune: number[], top: number, comma: boolean): PunctMark {
  const last = tune[tune.length - 1]
  if (last === undefined) return 'question'
  if (isHomeDegree(last)) return 'stop'
  return comma && last !== top ? 'comma' : 'question'
}

function checkLevel(level: PunctLevel, allowed: number[], report: Report) {
  const { tunes, comma = false } = level
  if (!tunes) return report('tunes gerekir')
  if (outsideLevel(tunes.flat(), allowed)) report('ezgi notası basamakta yok')
  const top = punctTopDegree(tunes, level.top)
  // The tunes 1 3 5 and 5 3 are both questions without commas, so they are refused; with commas
  // the top is 5, the second becomes a comma and the level passes.
  if (new Set(tunes.map((tune) => punctMark(tune, top, comma))).size < 2)
    report('ezgiler en az iki farklı işaret istemeli')
}

export const punctGame = game({
  schema: withLevels('punct', levelSchema),
  minutes: { first: 2, further: 1.5 },
  check: byLevel('tur', checkLevel),
})

export const punctWay = asShown
