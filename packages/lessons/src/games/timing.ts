import * as z from '../schema'
import {
  degree,
  degreesOf,
  type GameNote,
  gameFamily,
  gameNote,
  hasRepeats,
  outsideLevel,
  refusePlay,
  soundingNotes,
  toGameNote,
} from './kit'

/** Two tempos nearer than this sound alike to a child. */
const TEMPO_WHICH_MIN_RATIO = 1.25

const share = z.number().min(0.5).max(1).optional()
const windowMs = z.int().min(80).max(400).optional()
const on = z.literal(true).optional()
const bpm = z.int().min(40).max(200)
const idea = z.array(gameNote).min(1).max(3)

const rain = z.strictObject({ kind: z.literal('rain'), windowMs, minHit: share, practice: on })

const maze = z.strictObject({
  kind: z.literal('maze'),
  forks: z
    .array(z.strictObject({ target: idea, distractors: z.array(idea).min(1).max(2) }))
    .min(1)
    .max(4),
})

const gap = z.strictObject({
  kind: z.literal('gap'),
  holes: z.array(z.int().min(0).max(31)).min(1).max(2),
  distractors: z.array(degree).min(1).max(3),
  blind: on,
})

const freeze = z.strictObject({
  kind: z.literal('freeze'),
  pattern: z
    .array(z.enum([0, 1]))
    .min(6)
    .max(16),
  minShare: share,
  windowMs,
  blind: on,
})

const tempo = z.strictObject({
  kind: z.literal('tempo'),
  task: z.enum(['match', 'which', 'change']),
  bpm: bpm.optional(),
  hold: z.int().min(4).max(16).optional(),
  tol: z.number().min(0.05).max(0.3).optional(),
  bpms: z.pair(bpm).optional(),
  pick: z.enum(['faster', 'slower']).optional(),
  start: z.int().min(60).max(160).optional(),
  order: z.enum(['faster-slower', 'slower-faster']).optional(),
})

/** Branches of a fork with the same key sound the same. */
export function mazeIdeaKey(idea: GameNote[]): string {
  return idea
    .map(toGameNote)
    .map(({ d, len }) => `${d}:${len}`)
    .join(',')
}

export const timingFamily = gameFamily([rain, maze, gap, freeze, tempo], {
  rain(_game, { play, allowed, report }) {
    const degrees = degreesOf(soundingNotes(play))
    if (degrees.length < 4) report('rain için en az 4 çalan notalı play gerekir')
    if (new Set(degrees).size > 8)
      report('rain play en çok 8 farklı derece içerebilir (şerit sayısı)')
    if (outsideLevel(degrees, allowed)) report('rain play notası basamakta yok')
  },

  gap({ holes, distractors }, { play, allowed, report }) {
    if (!play || play.length < 3) return report('gap için en az 3 notalı play gerekir')
    const degrees = degreesOf(play)
    if (outsideLevel(degrees, allowed)) report('gap play notası basamakta yok')
    if (hasRepeats(holes)) report('gap holes tekrarsız olmalı')
    const missing = holes.map((hole) => degrees[hole])
    if (!missing.every(Boolean)) return report('gap holes çalan bir notayı göstermeli')
    if (distractors.some((degree) => missing.includes(degree)))
      report('gap distractors doğru notayla aynı olamaz')
    if (hasRepeats(distractors)) report('gap distractors tekrarsız olmalı')
    const candidates = new Set([...missing, ...distractors])
    if (candidates.size < 3 || candidates.size > 4) report('gap aday taş sayısı 3-4 olmalı')
    if (outsideLevel(distractors, allowed)) report('gap distractors basamakta yok')
  },

  maze(game, step) {
    refusePlay(game, step)
    for (const { target, distractors } of game.forks) {
      const branches = [target, ...distractors]
      if (hasRepeats(branches.map(mazeIdeaKey)))
        step.report('maze çatalında iki dal aynı fikri taşıyor')
      const degrees = degreesOf(branches.flat())
      if (outsideLevel(degrees, step.allowed))
        step.report('maze fikri basamakta olmayan derece içeriyor')
    }
  },

  freeze(game, step) {
    refusePlay(game, step)
    const beats = game.pattern.filter((cell) => cell === 1).length
    if (beats < 2 || beats === game.pattern.length)
      step.report('freeze pattern en az 2 vuruş ve 1 sus içermeli')
  },

  tempo(game, step) {
    refusePlay(game, step)
    const { task, bpm, bpms, start } = game
    if (task === 'match' && !bpm) step.report('tempo match için bpm gerekir')
    if (task === 'which' && !bpms) step.report('tempo which için bpms gerekir')
    if (task === 'which' && bpms && Math.max(...bpms) / Math.min(...bpms) < TEMPO_WHICH_MIN_RATIO)
      step.report('tempo which hızları en az 1,25 kat farklı olmalı')
    if (task === 'change' && !start) step.report('tempo change için start gerekir')
  },
})

export const { includes: isTimingGame, check: checkTimingGame } = timingFamily
