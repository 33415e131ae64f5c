import { z } from 'zod'
import { basicFamily } from './basic'
import { compositionFamily } from './composition'
import { gestureFamily } from './gesture'
import type { GameNote, Report } from './kit'
import { puzzleFamily } from './puzzle'
import { roundFamily } from './round'
import { structureFamily } from './structure'
import { timingFamily } from './timing'

export const gameSpecSchema = z.discriminatedUnion('kind', [
  ...basicFamily.kinds,
  ...structureFamily.kinds,
  ...compositionFamily.kinds,
  ...gestureFamily.kinds,
  ...timingFamily.kinds,
  ...puzzleFamily.kinds,
  ...roundFamily.kinds,
])

/** The configuration of one lesson game, told apart by its kind. */
export type GameSpec = z.infer<typeof gameSpecSchema>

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
  puzzleFamily,
  roundFamily,
]

/** Reports what a game can't be played with, in the step and the level it stands in. */
export const checkGame: GameFamily['check'] = (game, play, allowed, report) =>
  families.find((family) => family.includes(game))?.check(game, play, allowed, report)
