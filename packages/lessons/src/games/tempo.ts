import * as s from '../schema'
import { asShown, game, refusePlay } from './kit'

/** Two tempos nearer than this sound alike to a child. */
const LEAST_RATIO = 1.25

const bpm = s.int().min(40).max(200)

export const tempoGame = game({
  schema: s.strictObject({
    kind: s.literal('tempo'),
    task: s.enum(['match', 'which', 'change']),
    bpm: bpm.optional(),
    hold: s.int().min(4).max(16).optional(),
    tol: s.number().min(0.05).max(0.3).optional(),
    bpms: s.pair(bpm).optional(),
    pick: s.enum(['faster', 'slower']).optional(),
    start: s.int().min(60).max(160).optional(),
    order: s.enum(['faster-slower', 'slower-faster']).optional(),
  }),
  minutes: 2,
  check(game, step) {
    refusePlay(game, step)
    const { task, bpm, bpms, start } = game
    if (task === 'match' && !bpm) step.report('tempo match için bpm gerekir')
    if (task === 'which' && !bpms) step.report('tempo which için bpms gerekir')
    if (task === 'which' && bpms && Math.max(...bpms) / Math.min(...bpms) < LEAST_RATIO)
      step.report('tempo which hızları en az 1,25 kat farklı olmalı')
    if (task === 'change' && !start) step.report('tempo change için start gerekir')
  },
})

export const tempoWay = asShown
