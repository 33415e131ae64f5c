/*
 * Defines the games in which tunes are read, played or put together, and checks their steps. Three
 * of the four kinds share checkTunes, which refuses a play beside the levels and then looks for
 * notes outside the allowed degrees. The medley has no tunes in its levels, so it shares only the
 * first part and adds checks of its own rules.
 */
import * as z from '../schema'
import {
  degreesOf,
  type GameNote,
  type GameStep,
  gameFamily,
  gameNote,
  ofLevels,
  on,
  outsideLevel,
} from './kit'

export const SIGHTREAD_WINDOW_MS = 350
export const SIGHTREAD_MIN_HIT = 0.7
export const APPLAUSE_WINDOW_MS = 300
export const APPLAUSE_GOAL = 0.7

const tune = z.array(gameNote).min(2).max(8)
const bpm = z.int().min(40).max(160).optional()
const from = z.enum(['stones', 'staff']).optional()
const windowMs = z.int().min(150).max(500).optional()

const translateLevel = z.strictObject({ tune, from, hint: on })
export type TranslateLevel = z.infer<typeof translateLevel>

const sightreadLevel = z.strictObject({ tune, bpm })
export type SightreadLevel = z.infer<typeof sightreadLevel>

const medleyRule = z.discriminatedUnion('type', [
  z.strictObject({ type: z.literal('steps'), max: z.int().min(1).max(3) }),
  z.strictObject({ type: z.literal('home') }),
  z.strictObject({ type: z.literal('count'), k: z.int().min(1).max(3) }),
])
export type MedleyRule = z.infer<typeof medleyRule>

const medleyLevel = z.strictObject({
  pieces: z.enum([2, 3]),
  slots: z.int().min(1).max(3),
  rule: medleyRule,
})
export type MedleyLevel = z.infer<typeof medleyLevel>

const applauseLevel = z.strictObject({
  tune: tune.optional(),
  bpm,
  steady: on,
  loud: z.enum(['start', 'middle', 'end']).optional(),
  goal: z.number().min(0.4).max(0.95).optional(),
})
export type ApplauseLevel = z.infer<typeof applauseLevel>

/**
 * The least that checkTunes needs, so that one function fits three games with different levels.
 * The tune is optional because an applause level may go without.
 */
interface TuneGame {
  kind: string
  levels: { tune?: GameNote[] }[]
}

function refusePlayBesideLevels(game: { kind: string }, { play, report }: GameStep) {
  if (play) report(`${game.kind} adımında play olmaz (ezgiler levels içindedir)`)
}

function checkTunes(game: TuneGame, step: GameStep) {
  refusePlayBesideLevels(game, step)
  // A level without a tune counts as an empty one and has no note to report. The index starts at
  // 0, so levels[1] in a message is the second level.
  game.levels.forEach(({ tune = [] }, i) => {
    const degrees = degreesOf(tune)
    if (outsideLevel(degrees, step.allowed))
      step.report(`${game.kind} levels[${i}] notası basamakta yok`)
  })
}

/**
 * The extended fields belong to the whole game and stand beside its levels; for translate, from
 * may be given in both places.
 */
export const readingFamily = gameFamily(
  [
    ofLevels('translate', translateLevel).extend({ from }),
    ofLevels('sightread', sightreadLevel).extend({
      practice: z.boolean().optional(),
      windowMs,
      minHit: z.number().min(0.5).max(1).optional(),
    }),
    ofLevels('medley', medleyLevel).extend({ fromLesson: on }),
    ofLevels('applause', applauseLevel).extend({ windowMs, fromLesson: on }),
  ],
  {
    translate: checkTunes,
    sightread: checkTunes,
    applause: checkTunes,

    medley(game, step) {
      refusePlayBesideLevels(game, step)
      game.levels.forEach(({ rule, slots }, i) => {
        // The schema limits k and slots to 3 separately; only here are they compared, so that the
        // count can be reached with the slots there are.
        if (rule.type === 'count' && rule.k > slots)
          step.report(`medley levels[${i}]: count k, slots'tan büyük olamaz`)
        // Asks for the 1 itself; an allowed 8 doesn't replace it.
        if (rule.type === 'home' && !step.allowed.includes(1))
          step.report('medley home kuralı için 1 gerekir')
      })
    },
  },
)
export const { includes: isReadingGame, check: checkReadingGame } = readingFamily
