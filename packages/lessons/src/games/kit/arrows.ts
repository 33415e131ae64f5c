import { byPitch } from './degrees'

/** How a move leads over a set of degrees: to a neighbour, further away, or nowhere. */
export const ARROW_KINDS = ['up', 'down', 'same', 'bigUp', 'bigDown'] as const
export type ArrowKind = (typeof ARROW_KINDS)[number]

/** Moves count in places of the set, so over 1, 3, 5 the move from 1 to 3 is one step up. */
export function stepClass(from: number, to: number, degrees: number[]): ArrowKind {
  const set = byPitch([...new Set(degrees)])
  const isInSet = set.includes(from) && set.includes(to)
  const move = isInSet ? set.indexOf(to) - set.indexOf(from) : to - from
  if (move === 0) return 'same'
  if (move > 0) return move === 1 ? 'up' : 'bigUp'
  return move === -1 ? 'down' : 'bigDown'
}

/** The moves of a tune over its degrees: one fewer than its notes. */
export function tuneArrows(tune: number[], degrees: number[]): ArrowKind[] {
  return tune.slice(1).map((note, i) => stepClass(tune[i], note, degrees))
}
