import { type GameNote, toDegreeNote } from '@tuvo/lessons'
import type { TextMessage } from '../../../i18n'
import type { GameConfig } from '../../kit'

export type LayersConfig = GameConfig<'layers'>

/** For each slot the bass stone that lies in it; 0 where there is none. */
export type Lane = readonly number[]

export const emptyLane = (slots: number): Lane => Array.from({ length: slots }, () => 0)

/** Lays a stone into a slot; the same one once more takes it out. */
export function paintLaneSlot(lane: Lane, slot: number, degree: number): Lane {
  if (lane[slot] === undefined) return lane
  return lane.map((lying, at) => (at !== slot ? lying : lying === degree ? 0 : degree))
}

export interface TimedNote {
  d: number
  len: number
  /** The step at which it begins. */
  start: number
}

export function noteStarts(notes: readonly GameNote[]): TimedNote[] {
  let start = 0
  return notes.map(toDegreeNote).map(({ d, len }) => {
    const note = { d, len, start }
    start += len
    return note
  })
}

/** What is still missing, by the first rule that fails; nothing when the bass is right. */
export function missingInLane(
  lane: Lane,
  { count, min = 0, startOn, endOn }: LayersConfig,
): TextMessage | undefined {
  const filled = lane.filter((degree) => degree > 0).length
  if (filled === 0) return { key: 'e2b.layers.hintEmpty' }
  if (count && filled !== count) return { key: 'e2b.layers.hintCount', values: { n: count } }
  if (filled < min) return { key: 'e2b.layers.hintMin', values: { n: min } }
  if (startOn && lane[0] !== startOn) return { key: 'e2b.layers.hintStart', values: { d: startOn } }
  if (endOn && lane[lane.length - 1] !== endOn)
    return { key: 'e2b.layers.hintEnd', values: { d: endOn } }
  return undefined
}
