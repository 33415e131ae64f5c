/*
 * Defines five kinds of composing game and the rules that reach across their fields. The schemas
 * settle shape and ranges first, and the family pairs them with checks keyed by kind. The checks
 * go on after a problem, so one game can collect several messages. For card pairs, a key per form
 * tells whether two ideas would look or sound alike.
 */
import * as z from '../schema'
import {
  degree,
  degreesOf,
  type GameNote,
  gameFamily,
  gameNote,
  hasRepeats,
  isWithin,
  outsideLevel,
  toGameNote,
} from './kit'

/** A run of long and short sounds, such as "lss". */
const rhythmLetters = z.pattern(/^[ls]{2,4}$/)

/**
 * The type decides which value a face carries; the dice check finds degrees and patterns by the
 * presence of their field.
 */
const diceFace = z.discriminatedUnion('type', [
  z.strictObject({ type: z.literal('start'), degree }),
  z.strictObject({ type: z.literal('end'), degree }),
  z.strictObject({ type: z.literal('count'), count: z.int().min(2).max(8) }),
  z.strictObject({ type: z.literal('rhythm'), pattern: rhythmLetters }),
  z.strictObject({ type: z.literal('jump'), count: z.int().min(0).max(3) }),
])

/** One rule for the written tune. */
export type DiceFace = z.infer<typeof diceFace>

/** The ways in which a card can show a musical idea. */
export const PAIR_FORMS = ['sound', 'stones', 'staff', 'blocks', 'numbers', 'colors'] as const
export type PairForm = (typeof PAIR_FORMS)[number]

const duet = z.strictObject({
  kind: z.literal('duet'),
  degrees: z.array(degree).min(2).max(8),
  rounds: z.int().min(1).max(5),
  questionLen: z.int().min(2).max(6).optional(),
  tolerance: z.enum([0, 1]).optional(),
  endOn: degree.optional(),
  questions: z.array(z.array(degree).min(2).max(6)).min(1).max(5).optional(),
})

const draw = z.strictObject({
  kind: z.literal('draw'),
  contour: z.enum(['up', 'down', 'arch', 'valley', 'wave']),
  degrees: z.array(degree).min(3).max(8).optional(),
  steps: z.int().min(4).max(12).optional(),
  minTravel: z.int().min(1).max(3).optional(),
  endOn: degree.optional(),
})

const dice = z.strictObject({
  kind: z.literal('dice'),
  degrees: z.array(degree).min(3).max(8),
  slots: z.int().min(3).max(8).optional(),
  dice: z.array(z.array(diceFace).min(2).max(6)).min(2).max(3),
})

const ladder = z.strictObject({
  kind: z.literal('ladder'),
  degrees: z.array(degree).min(3).max(6),
  order: z.enum(['up', 'down', 'heard']).optional(),
})

const pairForm = z.enum(PAIR_FORMS)
const pairs = z.strictObject({
  kind: z.literal('pairs'),
  forms: z.pair(pairForm),
  ideas: z.array(z.array(gameNote).min(1).max(5)).min(3).max(6),
})

/** Ideas with the same key look or sound the same in the form: their cards could not be told apart. */
export function pairIdeaKey(form: PairForm, idea: GameNote[]): string {
  // Ideas may mix plain degrees and notes with a length; this gives both a degree and a length to
  // compare.
  const notes = idea.map(toGameNote)
  // These forms leave length out: degree 1 and degree 1 with length 2 share the key "1".
  if (form === 'numbers' || form === 'colors') return notes.map(({ d }) => d).join(',')
  // Blocks show length alone, so two ideas of equally long notes clash whatever their degrees.
  if (form === 'blocks') return notes.map(({ len }) => len).join(',')
  return notes.map(({ d, len }) => `${d}:${len}`).join(',')
}

export const compositionFamily = gameFamily([duet, draw, dice, ladder, pairs], {
  // A missing endOn means that 1 is home.
  duet({ degrees, rounds, questions, endOn: home = 1 }, { allowed, report }) {
    if (hasRepeats(degrees)) report('duet degrees tekrarsız olmalı')
    // Home is checked with the rest, so a duet without endOn still needs degree 1 in the level.
    if (outsideLevel([...degrees, home, ...(questions ?? []).flat()], allowed))
      report('duet derecesi basamakta yok')
    if (questions && questions.length !== rounds) report('duet questions sayısı rounds olmalı')
    // One question ending on home is enough for the message: with home 1, [3, 2, 1] is refused.
    if (questions?.some((question) => question[question.length - 1] === home))
      report('duet sorusu ev sesiyle (endOn) bitmemeli: cevap çözülecek bir şey bulsun')
    // Applies only without written questions. Degrees [1, 3] leave just 3 beside home 1, which is
    // too few.
    if (!questions && degrees.filter((degree) => degree !== home).length < 2)
      report('duet degrees endOn dışında en az iki derece içermeli')
  },

  draw({ degrees, endOn }, { allowed, report }) {
    if (degrees && hasRepeats(degrees)) report('draw degrees tekrarsız olmalı')
    // As in the duet, 1 must be allowed when no endOn is given.
    if (outsideLevel([...(degrees ?? []), endOn ?? 1], allowed))
      report('draw derecesi basamakta yok')
    if (endOn && degrees && !degrees.includes(endOn)) report('draw endOn degrees içinde olmalı')
  },

  dice({ degrees, slots = 4, dice }, { allowed, report }) {
    const faces = dice.flat()
    const faceDegrees = faces.flatMap((face) => ('degree' in face ? [face.degree] : []))
    // Faces without a pattern count as 0, so dice without rhythms never ask for more slots.
    const longest = Math.max(...faces.map((face) => ('pattern' in face ? face.pattern.length : 0)))
    if (hasRepeats(degrees)) report('dice degrees tekrarsız olmalı')
    if (outsideLevel([...degrees, ...faceDegrees], allowed)) report('dice derecesi basamakta yok')
    // A face can be allowed in the level and still fail here: 5 is not among degrees [1, 2, 3].
    if (!isWithin(faceDegrees, degrees)) report('dice yüzündeki derece degrees içinde olmalı')
    // The pattern must fit as a whole: "llss" needs four slots.
    if (slots < longest) report('dice slots ritim kalıbından kısa')
  },

  ladder({ degrees }, { allowed, report }) {
    if (hasRepeats(degrees)) report('ladder degrees tekrarsız olmalı')
    if (outsideLevel(degrees, allowed)) report('ladder derecesi basamakta yok')
  },

  pairs({ forms, ideas }, { allowed, report }) {
    if (forms[0] === forms[1]) report('pairs forms iki farklı biçim olmalı')
    if (outsideLevel(degreesOf(ideas.flat()), allowed)) report('pairs derecesi basamakta yok')
    // Both forms are tested alone, because ideas that differ in one can match in the other. A
    // clash in both gives two messages.
    for (const form of forms)
      if (hasRepeats(ideas.map((idea) => pairIdeaKey(form, idea))))
        report(`pairs fikirleri "${form}" biçiminde birbirinden ayırt edilemiyor`)
  },
})

export const { includes: isCompositionGame, check: checkCompositionGame } = compositionFamily
