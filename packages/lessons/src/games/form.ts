/*
 * Describes the form game, where wagons that carry or await a tune are lined up into a train. The
 * goal is either a fixed plan or a rule about ends, length and variety. The check makes sure that
 * exactly one goal is given and that it names existing wagons; the solver then returns the plan or
 * searches for a train that fits the rule.
 */
import * as s from '../schema'
import {
  countUp,
  degree,
  degreesOf,
  findList,
  game,
  hasRepeats,
  lastOf,
  outsideLevel,
  playNote,
  soundAlike,
  type Trap,
  toDegreeNote,
  type Way,
} from './kit'

export const FORM_WAGON_IDS = ['A', 'B', 'C'] as const

const wagonId = s.enum(FORM_WAGON_IDS)
const trainLength = s.int().min(2).max(6).optional()

export const formGame = game({
  schema: s.strictObject({
    kind: s.literal('form'),
    wagons: s
      .array(
        s.strictObject({
          id: wagonId,
          play: s.array(playNote).min(1).max(8).optional(),
          write: s.int().min(2).max(8).optional(),
        }),
      )
      .min(2)
      .max(3),
    degrees: s.array(degree).min(2).max(8).optional(),
    plan: s.array(wagonId).min(2).max(6).optional(),
    rule: s
      .strictObject({
        first: wagonId.optional(),
        last: wagonId.optional(),
        min: trainLength,
        max: trainLength,
        distinct: s.int().min(2).max(3).optional(),
      })
      .optional(),
  }),
  minutes: 3,
  check({ wagons, degrees = [], plan, rule }, { allowed, report }) {
    const ids = wagons.map((wagon) => wagon.id)
    if (hasRepeats(ids)) report('form vagon kimlikleri tekrarsız olmalı')
    // Equal truth values mean that both fields are there or neither is.
    if (wagons.some((wagon) => Boolean(wagon.play) === Boolean(wagon.write)))
      report('form vagonunda play ya da write (yalnız biri) olmalı')
    if (Boolean(plan) === Boolean(rule)) report('form için plan ya da rule (yalnız biri) gerekir')
    // Without a rule for its ends a train counts as one from A to A.
    const named = [...(plan ?? []), rule?.first ?? 'A', rule?.last ?? 'A']
    // Because of the A put in above, wagons B and C with the plan B, C are reported even though
    // the plan itself fits.
    if (named.some((id) => !ids.includes(id))) report('form planı/kuralı olmayan bir vagonu anıyor')
    if (rule?.min && rule.max && rule.min > rule.max)
      report('form rule.min, rule.max değerini aşıyor')
    // The degrees matter only when some wagon is to be written, so they go unchecked otherwise.
    if (wagons.some((wagon) => wagon.write) && outsideLevel(degrees, allowed))
      report('form degrees basamakta yok')
    const notes = wagons.flatMap((wagon) => wagon.play ?? [])
    if (outsideLevel(degreesOf(notes), allowed)) report('form vagon notası basamakta yok')
  },
})

type FormGame = s.infer<typeof formGame.schema>

/** The wagons of a train that is right. */
export function formSolution({
  wagons,
  plan,
  rule = {},
}: Pick<FormGame, 'wagons' | 'plan' | 'rule'>) {
  // The defaults ask for nothing: one to six wagons, with one distinct wagon being enough.
  const { first, last, min = 1, max = 6, distinct = 1 } = rule
  const ids = wagons.map((wagon) => wagon.id)
  // An end without a rule is compared with itself and so passes. The Set counts each wagon once:
  // A, B, A has two distinct wagons.
  const isRight = (train: typeof ids) =>
    train[0] === (first ?? train[0]) &&
    lastOf(train) === (last ?? lastOf(train)) &&
    new Set(train).size >= distinct
  return plan ?? findList(ids, countUp(min, max), isRight)
}

export const formWay: Way<typeof formGame> = formSolution

/**
 * Compares only wagons that come with a tune, since one still to be written has nothing to compare
 * yet.
 */
export const formTrap: Trap<typeof formGame> = ({ wagons }) =>
  soundAlike(wagons.flatMap(({ play }) => (play ? [play.map(toDegreeNote)] : []))) &&
  'iki vagon aynı ezgiyi taşıyor'
