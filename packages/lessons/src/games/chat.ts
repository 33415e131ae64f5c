import * as s from '../schema'
import {
  byLevel,
  game,
  isHomeDegree,
  outsideLevel,
  phrase,
  type Report,
  seedUpTo,
  throughLevels,
  type Way,
  withLevels,
} from './kit'

const levelSchema = s.strictObject({
  pairs: s.int().min(1).max(2).optional(),
  cards: s.array(phrase).min(2).max(8).optional(),
  echoStart: s.boolean().optional(),
  blind: s.boolean().optional(),
  seed: seedUpTo(9999),
})
export type ChatLevel = s.infer<typeof levelSchema>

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

function checkLevel(level: ChatLevel, allowed: number[], report: Report) {
  const { cards, pairs = 1, echoStart = false } = level
  if (!cards) return report('cards gerekir')
  if (outsideLevel(cards.flat(), allowed)) report('kart notası basamakta yok')
  if (!chatPairable(cards, pairs, echoStart))
    report('kartlardan açık soru + eve varan cevap çiftleri kurulamıyor')
}

export const chatGame = game({
  schema: withLevels('chat', levelSchema),
  minutes: { first: 1.8, further: 1.3 },
  check: byLevel('tur', checkLevel),
})

export const chatWay: Way<typeof chatGame> = (game) =>
  throughLevels(game, ({ cards = [], pairs = 1, echoStart = false }) =>
    chatSolution(cards, pairs, echoStart),
  )
