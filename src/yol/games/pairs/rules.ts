import type { Random } from '@tuvo/lessons'
import { shuffle } from '../../kit'

// Two cards show the same idea: 0 and 1 the first one, 2 and 3 the second, and so on.

export const ideaOf = (card: number) => Math.floor(card / 2)
export const sideOf = (card: number) => card % 2

const MOST_SHUFFLES = 100

/** The cards as they lie on the table: no card beside its twin. */
export function dealPairCards(ideaCount: number, random?: Random): number[] {
  const cards = Array.from({ length: 2 * ideaCount }, (_, card) => card)
  for (let tries = 0; tries < MOST_SHUFFLES; tries++) {
    const deal = shuffle(cards, random)
    if (deal.every((card, at) => at === 0 || ideaOf(card) !== ideaOf(deal[at - 1]))) return deal
  }
  return [0, 1].flatMap((side) => cards.filter((card) => sideOf(card) === side))
}

export interface PairsFlipState {
  /** Cards that lie face up and have not found their twin: two at most. */
  open: readonly number[]
  /** Ideas of which both cards are found. */
  found: readonly number[]
}

export type PairsEvent = 'ignore' | 'first' | 'match' | 'miss'

export function flipPairCard(
  state: PairsFlipState,
  card: number,
): { state: PairsFlipState; event: PairsEvent } {
  const { open, found } = state
  if (open.length > 1 || open.includes(card) || found.includes(ideaOf(card)))
    return { state, event: 'ignore' }
  if (open.length === 0) return { state: { open: [card], found }, event: 'first' }
  if (ideaOf(open[0]) === ideaOf(card))
    return { state: { open: [], found: [...found, ideaOf(card)] }, event: 'match' }
  return { state: { open: [...open, card], found }, event: 'miss' }
}
