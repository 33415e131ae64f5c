import { z } from 'zod'
import type { GameNote, Report } from './kit'
import { timingFamily } from './timing'

export const gameSpecSchema = z.discriminatedUnion('kind', [...timingFamily.kinds])
export type GameSpec = z.infer<typeof gameSpecSchema>

interface GameFamily {
  includes(game: GameSpec): boolean
  check(game: GameSpec, play: GameNote[] | undefined, allowed: number[], report: Report): void
}

const families: GameFamily[] = [timingFamily]

export const checkGame: GameFamily['check'] = (game, play, allowed, report) =>
  families.find((family) => family.includes(game))?.check(game, play, allowed, report)
