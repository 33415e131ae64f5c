import {
  type ArrowKind,
  type ArrowsLevel,
  seededRandom,
  stepClass,
  tuneArrows,
} from '@tuvo/lessons'
import { shuffle } from '../../kit'

type LevelOf<Mode> = Extract<ArrowsLevel, { mode: Mode }>
export type BuildLevel = LevelOf<'build'>
export type ReadLevel = LevelOf<'read'>
export type PickLevel = LevelOf<'pick'>

const MOST_SHUFFLES = 9

/** A seed made from a tune, so that the same tune is always dealt alike. */
export function tuneHash(numbers: readonly number[]): number {
  return numbers.reduce((hash, number) => (Math.imul(hash, 31) + number + 7) >>> 0, 17)
}

const randomOf = ({ tune, degrees }: BuildLevel | PickLevel) =>
  seededRandom(tuneHash([...tune, ...degrees]))

/** The tune's own arrows as cards, in another order. */
export function buildDeck(level: BuildLevel): ArrowKind[] {
  const random = randomOf(level)
  const arrows = tuneArrows(level.tune, level.degrees)
  let deck = arrows
  for (let tries = 0; tries < MOST_SHUFFLES && String(deck) === String(arrows); tries++)
    deck = shuffle(deck, random)
  return deck
}

/** The cards of a deck that show these arrows, each of them once. */
export function cardsShowing(arrows: readonly ArrowKind[], deck: readonly ArrowKind[]): number[] {
  const cards: number[] = []
  for (const arrow of arrows)
    cards.push(deck.findIndex((shown, card) => shown === arrow && !cards.includes(card)))
  return cards
}

export function pickOptions(level: PickLevel): ArrowKind[][] {
  return shuffle([tuneArrows(level.tune, level.degrees), ...level.wrong], randomOf(level))
}

/** The first arrow that leads elsewhere; -1 when none does. */
export function firstDifferentArrow(
  arrows: readonly (ArrowKind | undefined)[],
  right: readonly ArrowKind[],
): number {
  return right.findIndex((arrow, index) => arrow !== arrows[index])
}

export type ReadHint = 'same' | 'higher' | 'lower' | 'small' | 'big'

/** What is wrong with a move that should have followed the arrow; nothing when it did. */
export function checkReadTap(
  wanted: ArrowKind,
  from: number,
  to: number,
  degrees: number[],
): ReadHint | undefined {
  const move = stepClass(from, to, degrees)
  if (move === wanted) return undefined
  if (wanted === 'same') return 'same'
  const goesUp = wanted === 'up' || wanted === 'bigUp'
  if (goesUp ? to <= from : to >= from) return goesUp ? 'higher' : 'lower'
  return wanted === 'up' || wanted === 'down' ? 'small' : 'big'
}
