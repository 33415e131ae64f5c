/*
 * Defines a game that rests on the degrees 3, 6 and 7, without which its two versions of a tune
 * would sound the same. The tune comes from the levels, from writing or from the step's play, and
 * the check looks for them in that order. Each of the first two ends the check, so the rules for
 * play apply only when neither is there.
 */
import * as s from '../schema'
import {
  checkEach,
  degreesOf,
  game,
  hasModeDegree,
  on,
  outsideLevel,
  playNote,
  type Report,
  type Way,
} from './kit'

const modeRound = s.strictObject({
  tune: s.array(playNote).min(3).max(16),
  pace: s.enum(['slow', 'fast']).optional(),
  apart: on,
  own: on,
})
const task = s.enum(['ear', 'turn'])

function checkRound(
  round: s.infer<typeof modeRound>,
  task: 'ear' | 'turn',
  allowed: number[],
  report: Report,
): void {
  const degrees = degreesOf(round.tune)
  if (!hasModeDegree(degrees)) report('ezgi 3, 6 ya da 7 içermeli')
  if (outsideLevel(degrees, allowed)) report('ezgi derecesi basamakta yok')
  if (task === 'ear' && round.own) report('own yalnız turn ile')
  // Both fields belong to ear, just as own belongs to turn, so a round cannot mix the two tasks.
  if (task === 'turn' && (round.pace || round.apart)) report('pace ve apart yalnız ear ile')
}

export const modeGame = game({
  schema: s.strictObject({
    kind: s.literal('mode'),
    task,
    write: s.int().min(4).max(8).optional(),
    levels: s.array(modeRound).min(1).max(6).optional(),
  }),
  minutes: { first: 2.5, further: 1.2 },
  check({ task, write, levels }, { play, allowed, report }) {
    if (levels) {
      if (play || write) report('turlu mode adımında play ya da write olmaz')
      // The inner report shadows the outer one on purpose of the round: its messages carry the
      // round's number.
      checkEach(levels, 'mode tur', report, (round, report) =>
        checkRound(round, task, allowed, report),
      )
      return
    }
    if (write && task !== 'turn') report('mode write yalnız task "turn" ile')
    // The tune is still to be written, so there is none to test yet.
    if (write) return
    if (!play) report('mode için play (ya da write) gerekir')
    else if (!hasModeDegree(degreesOf(play)))
      report('mode ezgisi 3, 6 ya da 7. dereceyi içermeli (yoksa iki ses aynı)')
  },
})

/**
 * Without write the answer is true at once. With it, the pads must include a 3, 6 or 7, or no
 * fitting tune could be written.
 */
export const modeWay: Way<typeof modeGame> = ({ write }, { pads }) => !write || hasModeDegree(pads)
