import { type GameNote, toDegreeNote } from '@tuvo/lessons'

export interface RainTarget {
  /** Milliseconds from the tune's beginning. */
  ms: number
  d: number
  len: number
}

/** The stones to catch; rests only take their time. */
export function rainTargets(play: readonly GameNote[], squareSec: number): RainTarget[] {
  let squares = 0
  return play.map(toDegreeNote).flatMap(({ d, len }) => {
    const target = { ms: Math.round(squares * squareSec * 1000), d, len }
    squares += len
    return d === 0 ? [] : [target]
  })
}

/** One lane for each stone, the lowest at the left. */
export const rainLanes = (targets: readonly RainTarget[]) =>
  [...new Set(targets.map(({ d }) => d))].sort((a, b) => a - b)
