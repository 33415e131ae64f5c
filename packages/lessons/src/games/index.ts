import * as z from '../schema'
import { analysisFamily } from './analysis'
import { basicFamily } from './basic'
import { buildFamily } from './build'
import { compositionFamily } from './composition'
import { gestureFamily } from './gesture'
import type { GameNote, Report } from './kit'
import { meterFamily } from './meter'
import { motifFamily } from './motif'
import { puzzleFamily } from './puzzle'
import { readingFamily } from './reading'
import { roundFamily } from './round'
import { structureFamily } from './structure'
import { timingFamily } from './timing'

export * from './analysis'
export * from './basic'
export * from './build'
export * from './composition'
export * from './gesture'
export * from './kit/degrees'
export { expandLevels } from './kit/levels'
export * from './kit/minutes'
export * from './kit/notes'
export * from './meter'
export * from './motif'
export * from './puzzle'
export * from './reading'
export * from './round'
export * from './structure'
export * from './timing'

export const gameSpecSchema = z.discriminatedUnion('kind', [
  ...basicFamily.kinds,
  ...structureFamily.kinds,
  ...compositionFamily.kinds,
  ...gestureFamily.kinds,
  ...timingFamily.kinds,
  ...buildFamily.kinds,
  ...puzzleFamily.kinds,
  ...roundFamily.kinds,
  ...meterFamily.kinds,
  ...motifFamily.kinds,
  ...analysisFamily.kinds,
  ...readingFamily.kinds,
])

/** The configuration of one lesson game, told apart by its kind. */
export type GameSpec = z.infer<typeof gameSpecSchema>
export type GameKind = GameSpec['kind']

interface GameFamily {
  includes(game: GameSpec): boolean
  check(game: GameSpec, play: GameNote[] | undefined, allowed: number[], report: Report): void
}

const families: GameFamily[] = [
  basicFamily,
  structureFamily,
  compositionFamily,
  gestureFamily,
  timingFamily,
  buildFamily,
  puzzleFamily,
  roundFamily,
  meterFamily,
  motifFamily,
  analysisFamily,
  readingFamily,
]

/** Reports what a game can't be played with, in the step and the level it stands in. */
export const checkGame: GameFamily['check'] = (game, play, allowed, report) =>
  families.find((family) => family.includes(game))?.check(game, play, allowed, report)
