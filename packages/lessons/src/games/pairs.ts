import * as s from '../schema'
import {
  asShown,
  degreesOf,
  foldUpperHome,
  type GameNote,
  game,
  gameNote,
  hasRepeats,
  outsideLevel,
  type Trap,
  toGameNote,
} from './kit'

/** The ways in which a card can show a musical idea. */
export const PAIR_FORMS = ['sound', 'stones', 'staff', 'blocks', 'numbers', 'colors'] as const
export type PairForm = (typeof PAIR_FORMS)[number]

/** Ideas with the same key look or sound the same in the form: their cards could not be told apart. */
export function pairIdeaKey(form: PairForm, idea: GameNote[]): string {
  const notes = idea.map(toGameNote)
  if (form === 'numbers' || form === 'colors') return notes.map(({ d }) => d).join(',')
  if (form === 'blocks') return notes.map(({ len }) => len).join(',')
  return notes.map(({ d, len }) => `${d}:${len}`).join(',')
}

export const pairsGame = game({
  schema: s.strictObject({
    kind: s.literal('pairs'),
    forms: s.pair(s.enum(PAIR_FORMS)),
    ideas: s.array(s.array(gameNote).min(1).max(5)).min(3).max(6),
  }),
  minutes: 2.5,
  check({ forms, ideas }, { allowed, report }) {
    if (forms[0] === forms[1]) report('pairs forms iki farklı biçim olmalı')
    if (outsideLevel(degreesOf(ideas.flat()), allowed)) report('pairs derecesi basamakta yok')
    for (const form of forms)
      if (hasRepeats(ideas.map((idea) => pairIdeaKey(form, idea))))
        report(`pairs fikirleri "${form}" biçiminde birbirinden ayırt edilemiyor`)
  },
})

export const pairsWay = asShown

/**
 * What a child can tell of an idea. Stones, numbers and colours show the upper home as the home.
 * Only the sound and the stones tell how long a long note is.
 */
function looksLike(form: PairForm, idea: GameNote[]): string {
  const showsHeight = form === 'sound' || form === 'staff'
  const showsLength = form === 'sound' || form === 'stones'
  const seen = idea.map(toGameNote).map(({ d, len }) => ({
    d: showsHeight ? d : foldUpperHome(d),
    len: showsLength ? len : Math.min(len, 2),
  }))
  return pairIdeaKey(form, seen)
}

export const pairsTrap: Trap<typeof pairsGame> = ({ forms, ideas }) =>
  forms.some((form) => hasRepeats(ideas.map((idea) => looksLike(form, idea)))) &&
  'iki kart aynı görünüyor'
