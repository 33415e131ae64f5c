import { expect, test } from 'vitest'
import { COURSE_ID } from '../course'
import { lessonPackSchema } from '../pack'
import { gamesToMend } from '../solve'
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

/** A game of a week, and its fault: one that can't be won, or would mislead a child. */
type Played = [game: object, fault?: string, week?: { play?: number[]; level?: string }]

function faultsOf(game: object, { play, level = 'ravelo' }: NonNullable<Played[2]> = {}): string[] {
  const text = { tr: 'Oyna', en: 'Play' }
  const time = { cycleId: 'c16', tempo: 80 }
  const steps = [{ kind: 'task', text, tool: 'game', play, game }]
  const week = { v: 1, course: COURSE_ID, week: 1, title: text, level, scaleId: 'major', ...time }
  const read = lessonPackSchema.safeParse({ ...week, steps })
  if (!read.success) throw new Error(JSON.stringify(read.error.issues))
  return gamesToMend(read.data)
}

/** Tests the way to win a game that keeps its rules, and the trap it may hold. */
export function testWay(cases: Played[]): void {
  test.each(cases)('%j is played: %s', (game, fault, week) => {
    expect(faultsOf(game, week)).toEqual(fault ? [expect.stringContaining(fault)] : [])
  })
}
