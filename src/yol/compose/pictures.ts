import type { GridCheck } from '@tuvo/lessons'
import type { MissingRule } from './checks'

/** A stone of a small picture: its degree, 0 for any colour. Nothing: an empty square. */
export type PictureStone = { d: number; len: number } | undefined

const stones = (degrees: readonly number[]): PictureStone[] => degrees.map((d) => ({ d, len: 1 }))
const anyStones = (lens: readonly number[]): PictureStone[] => lens.map((len) => ({ d: 0, len }))

/** Colours of the easiest level first. */
const colours = [1, 3, 5, 2, 4, 6, 7]

/** One stone at the beginning of every group, and empty squares between them. */
function atStarts(starts: readonly number[]): PictureStone[] {
  const last = Math.max(...starts)
  return Array.from({ length: last + 1 }, (_, step) =>
    starts.includes(step) ? { d: 0, len: 1 } : undefined,
  )
}

/** A little tune that has what the child's own still misses. */
export function pictureOf(missing: MissingRule, check: GridCheck): PictureStone[] {
  switch (missing) {
    case 'match':
      return stones(check.match ?? [])
    case 'tiles':
      return anyStones(Array(check.tiles ?? check.minTiles ?? 1).fill(1))
    case 'last':
      return stones([0, 0, check.lastDegree ?? 1])
    case 'exact':
      return stones([0, 0, check.lastExact ?? 1])
    case 'notLast':
      return stones([1, 0, 3])
    case 'uses':
      return stones([0, check.uses ?? 1, 0])
    case 'distinct':
      return stones(colours.slice(0, check.distinct))
    case 'leap':
      return stones([1, 5])
    case 'stepwise':
      return stones([1, 2, 3])
    case 'motifRepeat':
      return stones([1, 3, 2, 1, 3, 2])
    case 'motifUp':
      return stones([1, 3, 2, 2, 4, 3])
    case 'motifDown':
      return stones([2, 4, 3, 1, 3, 2])
    case 'lens':
      return anyStones(check.lens ?? [])
    case 'long':
      return anyStones(Array(check.long ?? 1).fill(2))
    case 'lastLen':
      return anyStones([1, 1, check.lastLen ?? 2])
    case 'rest':
      return [{ d: 0, len: 1 }, undefined, { d: 0, len: 1 }]
    case 'starts':
      return atStarts(check.starts ?? [])
    case 'edit':
      return stones([1, 3])
  }
}
