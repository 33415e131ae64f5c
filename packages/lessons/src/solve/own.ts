import { isHomeDegree, type MedleyLevel } from '../games'
import { STARTER_TUNES } from '../starters'
import { findList } from './search'

/** Some games are played with the child's own tunes; they must also go without one. */
export function startersOn(pads: number[], least = 1): number[][] | undefined {
  const tunes = Object.values(STARTER_TUNES).filter((tune) =>
    tune.every((degree) => pads.includes(degree)),
  )
  return tunes.length >= least ? tunes : undefined
}

function bridgeWay({ slots, rule }: MedleyLevel, from: number, to: number, pads: number[]) {
  const lengths = [1, 2, 3].slice(0, slots)
  return findList(pads, lengths, (stones) => {
    if (rule.type === 'home') return stones.some(isHomeDegree)
    if (rule.type === 'count') return stones.length === rule.k
    const line = [from, ...stones, to]
    return line.slice(1).every((stone, i) => Math.abs(stone - line[i]) <= rule.max)
  })
}

/** Ready-made tunes in an order that bridges can join; not all of them are offered at once. */
export function medleyWay(level: MedleyLevel, pads: number[]) {
  const canJoin = (left: number[], right: number[]) =>
    bridgeWay(level, left[left.length - 1], right[0], pads) !== undefined
  const offered = startersOn(pads)?.slice(0, Math.max(3, level.pieces + 1)) ?? []
  return findList(offered, [level.pieces], (tunes) => {
    const isNew = new Set(tunes).size === tunes.length
    return isNew && tunes.slice(1).every((tune, i) => canJoin(tunes[i], tune))
  })
}
