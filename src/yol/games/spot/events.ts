import { type GameNote, toDegreeNote, totalLength } from '@tuvo/lessons'
import { SOUNDING_SHARE } from '../../kit/stones'

/** The silence between the two tunes. */
const GAP_SEC = 0.8

export type RowName = 'a' | 'b'

/** A stone of one of the two rows, at its time in seconds. */
export interface SpotEvent {
  row: RowName
  index: number
  d: number
  at: number
  dur: number
}

function eventsOf(row: RowName, tune: GameNote[], from: number, stepSec: number): SpotEvent[] {
  let at = from
  return tune.map(toDegreeNote).map(({ d, len }, index) => {
    const event = { row, index, d, at, dur: len * stepSec * SOUNDING_SHARE }
    at += len * stepSec
    return event
  })
}

/** Both tunes one after the other; rests at the end of the first take their time. */
export function spotEvents(first: GameNote[], second: GameNote[], stepSec: number): SpotEvent[] {
  const gap = totalLength(first.map(toDegreeNote)) * stepSec + GAP_SEC
  return [...eventsOf('a', first, 0, stepSec), ...eventsOf('b', second, gap, stepSec)]
}
