import {
  ownMotifDegrees,
  type StampLevel,
  type StampPlacement,
  type StampSheet,
  shiftFits,
  shiftMotif,
} from '@tuvo/lessons'
import type { PitchRow } from '@tuvo/theory'
import { evenNotes, type GameSound, notesToEvents, padValue, type SoundTag } from '../../kit'

/** Each stone of a motif lasts so many grid squares, and takes one column of the sheet. */
const STONE_SQUARES = 2

export interface StampKeys {
  degrees: number[]
  /** The upper home is left out: above it there is no room for the motif to rise. */
  isTopHidden: boolean
}

/** The stones that the child's own motif may use. */
export function stampKeys(level: StampLevel, rows: PitchRow[]): StampKeys {
  const offered = rows.map(padValue).filter((degree) => degree > 0)
  const degrees = ownMotifDegrees(level, offered)
  const isTopHidden =
    offered.includes(8) && !degrees.includes(8) && level.shifts.some((shift) => shift > 0)
  return { degrees, isTopHidden }
}

/** The heights at which the whole motif has room, the highest first. */
export const stampRows = ({ motif, shifts }: StampSheet) =>
  shifts.filter((shift) => shiftFits(motif, shift)).sort((a, b) => b - a)

export function motifSounds(
  motif: readonly number[],
  squareSec: number,
  tag?: SoundTag,
  column = 0,
): GameSound[] {
  return notesToEvents(evenNotes(motif, STONE_SQUARES), squareSec, {
    from: column * STONE_SQUARES * squareSec,
    tag: (note) => tag ?? `note${note}`,
  })
}

/** The whole sheet as a piece: columns without a stamp are silent. Each stamp is tagged by its place. */
export function stampSounds(
  motif: number[],
  placements: readonly StampPlacement[],
  squareSec: number,
): GameSound[] {
  return placements.flatMap(({ start, shift }, stamp) =>
    motifSounds(shiftMotif(motif, shift), squareSec, stamp, start),
  )
}
