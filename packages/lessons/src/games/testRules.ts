import { expect, test } from 'vitest'
import { checkGame, gameSpecSchema } from '.'
import type { GameNote } from './kit'

const ALL_DEGREES = [1, 2, 3, 4, 5, 6, 7, 8]

/** What the rules say about a game. */
export function findings(game: unknown, play?: GameNote[], allowed = ALL_DEGREES): string[] {
  const messages: string[] = []
  const read = gameSpecSchema.safeParse(game)
  if (!read.success) return read.error.issues.map((issue) => issue.message)
  checkGame(read.data, play, allowed, (message) => messages.push(message))
  return messages
}

/** A game, what its rules say about it, and the tune of its step where it has one. */
type Case = [game: object, messages: string[], play?: GameNote[]]

/** Tests the rules of a game, in a level that has these degrees. */
export function testRules(cases: Case[], allowed = ALL_DEGREES): void {
  test.each(cases)('%j: %j', (game, messages, play) => {
    expect(findings(game, play, allowed)).toEqual(messages)
  })
}
