import { checkGame, gameSpecSchema } from '.'
import type { GameNote } from './kit'

const ALL_DEGREES = [1, 2, 3, 4, 5, 6, 7, 8]

/** A game, what its rules say about it, and the tune of its step where it has one. */
export type Finding = [game: object, messages: string[], play?: GameNote[]]

/** What the rules say about a game; for tests. */
export function findings(game: unknown, play?: GameNote[], allowed = ALL_DEGREES): string[] {
  const messages: string[] = []
  const read = gameSpecSchema.safeParse(game)
  if (!read.success) return read.error.issues.map((issue) => issue.message)
  checkGame(read.data, play, allowed, (message) => messages.push(message))
  return messages
}
