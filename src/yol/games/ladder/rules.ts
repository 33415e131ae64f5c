import type { GameSpec, Random } from '@tuvo/lessons'
import { type Slots, shuffle } from '../../kit'

export type LadderOrder = NonNullable<Extract<GameSpec, { kind: 'ladder' }>['order']>

const MOST_SHUFFLES = 50

const isSame = (one: readonly number[], other: readonly number[]) => String(one) === String(other)
const turnLeft = (list: readonly number[]) => [...list.slice(1), list[0]]

/** What the steps must hold from left to right; the stones are sorted from low to high. */
export function ladderTarget(
  stones: readonly number[],
  order: LadderOrder,
  random?: Random,
): number[] {
  const falling = [...stones].reverse()
  if (order === 'up') return [...stones]
  if (order === 'down') return falling
  for (let tries = 0; tries < MOST_SHUFFLES; tries++) {
    const heard = shuffle(stones, random)
    if (!isSame(heard, stones) && !isSame(heard, falling)) return heard
  }
  return turnLeft(stones)
}

/** The order of the tray, which is never the answer. Stones are known by their places in the list. */
export function ladderTrayOrder(
  stones: readonly number[],
  target: readonly number[],
  random?: Random,
): number[] {
  const ids = stones.map((_, id) => id)
  for (let tries = 0; tries < MOST_SHUFFLES; tries++) {
    const tray = shuffle(ids, random)
    if (!isLadderSolved(tray, stones, target)) return tray
  }
  return turnLeft(ids)
}

export function isLadderSolved(
  slots: Slots<number>,
  stones: readonly number[],
  target: readonly number[],
): boolean {
  return target.every((degree, place) => stones[slots[place] ?? -1] === degree)
}
