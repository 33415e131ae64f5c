import { type GameNote, type TaskStep, toDegreeNote } from '@tuvo/lessons'
import type { TextKey } from '../../../i18n'

export type Ask = NonNullable<TaskStep['ask']>

/** From this interval on a tune leaps. */
const LEAP = 3

/** The texts of the answers; those of a "choice" stand in the pack. */
export const askOptionKeys: Record<Exclude<Ask, 'choice'>, [TextKey, TextKey]> = {
  home: ['games.homeReturn.home', 'games.homeReturn.away'],
  qa: ['ek.ask.question', 'ek.ask.answer'],
  updown: ['ek.ask.up', 'ek.ask.down'],
  stepleap: ['ek.ask.step', 'ek.ask.leap'],
}

const isHome = (degree: number) => degree === 1 || degree === 8

/** The right option, or nothing when every option is right. */
export function askAnswerOf(ask: Ask, melody: GameNote[], answer?: number): number | undefined {
  if (answer !== undefined) return answer
  const degrees = melody.map((note) => toDegreeNote(note).d).filter((degree) => degree > 0)
  const [first] = degrees
  const last = degrees[degrees.length - 1]
  if (last === undefined) return undefined
  switch (ask) {
    case 'home':
      return isHome(last) ? 0 : 1
    case 'qa':
      return isHome(last) ? 1 : 0
    case 'updown':
      return last === first ? undefined : Number(last < first)
    case 'stepleap':
      return Number(degrees.some((degree, i) => Math.abs(degree - degrees[i - 1]) >= LEAP))
    case 'choice':
      return undefined
  }
}

export function isAskAnswerRight(
  ask: Ask,
  melody: GameNote[],
  answer: number | undefined,
  chosen: number,
): boolean {
  return (askAnswerOf(ask, melody, answer) ?? chosen) === chosen
}
