import * as z from '../../schema'
import { isHomeDegree, outsideLevel, type Report } from '../kit'
import { seed, tune } from './fields'

export const chatLevelSchema = z.strictObject({
  pairs: z.int().min(1).max(2).optional(),
  cards: z.array(tune).min(2).max(8).optional(),
  echoStart: z.boolean().optional(),
  blind: z.boolean().optional(),
  seed,
})
export type ChatLevel = z.infer<typeof chatLevelSchema>

/** How many notes an echoing answer takes over from its question. */
export const ECHO_START_LENGTH = 2

/** A tune that does not come home asks for an answer. */
export function phraseEnding(tune: number[]): 'home' | 'open' {
  return isHomeDegree(tune[tune.length - 1] ?? 0) ? 'home' : 'open'
}

export function echoesStart(question: number[], answer: number[], n = ECHO_START_LENGTH): boolean {
  if (question.length < n || answer.length < n) return false
  return question.slice(0, n).every((degree, i) => degree === answer[i])
}

/** The bubbles of a talk in their order: a question, its answer, the next question, … */
export function chatTurns(pairs: number): ('q' | 'a')[] {
  return Array.from({ length: Math.max(1, pairs) }, () => ['q', 'a'] as const).flat()
}

/** Card numbers that fill the bubbles rightly, in their order; nothing when the cards don't. */
export function chatSolution(
  cards: number[][],
  pairs: number,
  echoStart: boolean,
  placed: number[] = [],
): number[] | undefined {
  if (placed.length >= pairs * 2) return placed
  const free = cards.map((_, i) => i).filter((i) => !placed.includes(i))
  for (const question of free.filter((i) => phraseEnding(cards[i]) === 'open'))
    for (const answer of free.filter((i) => phraseEnding(cards[i]) === 'home')) {
      if (echoStart && !echoesStart(cards[question], cards[answer])) continue
      const solution = chatSolution(cards, pairs, echoStart, [...placed, question, answer])
      if (solution) return solution
    }
  return undefined
}

export function chatPairable(cards: number[][], pairs: number, echoStart: boolean): boolean {
  return chatSolution(cards, pairs, echoStart) !== undefined
}

export function checkChatLevel(level: ChatLevel, allowed: number[], report: Report) {
  const { cards, pairs = 1, echoStart = false } = level
  if (!cards) return report('cards gerekir')
  if (outsideLevel(cards.flat(), allowed)) report('kart notası basamakta yok')
  if (!chatPairable(cards, pairs, echoStart))
    report('kartlardan açık soru + eve varan cevap çiftleri kurulamıyor')
}
