import type { DictationCheck } from '@tuvo/lessons'
import type { FeedbackKind } from '../../kit/feedback'

const GOOD_PERCENT = 80
const DEFAULT_MIN_PERCENT = 60

export function percentFeedback(percent: number): FeedbackKind {
  return percent >= GOOD_PERCENT ? 'good' : 'retry'
}

/** The first number of up to three digits in a text such as "Skor: 85%". */
export function parsePercent(text: string | null | undefined): number | undefined {
  const digits = text?.match(/\d{1,3}/)?.[0]
  return digits === undefined ? undefined : Number(digits)
}

export interface Score {
  correct: number
  total: number
}

/** Whether the new answer was right; nothing when there was no new answer. */
export function scoreFeedback(before: Score, after: Score): FeedbackKind | undefined {
  if (after.total <= before.total) return undefined
  return after.correct > before.correct ? 'good' : 'retry'
}

/** The home game's score as its page shows it. */
export function readScore(block: Element): Score | undefined {
  const score = block.querySelector('[data-testid="game-score"]')
  const correct = Number(score?.getAttribute('data-correct') ?? Number.NaN)
  const total = Number(score?.getAttribute('data-total') ?? Number.NaN)
  return Number.isFinite(correct) && Number.isFinite(total) ? { correct, total } : undefined
}

/** The percent of the last dictation as its page shows it; nothing between two dictations. */
export function readPercentText(block: Element): string | undefined {
  return block.querySelector('[data-testid="dictation-percent"]')?.textContent ?? undefined
}

/**
 * Follows the score of the home game. The goal is reached once four fifths of the last rounds were
 * right. After enough rounds, each wrong answer reports that the child is still below it.
 */
export function followRoundsGoal(rounds: number) {
  const needed = Math.ceil(rounds * 0.8)
  const results: boolean[] = []
  let last: Score = { correct: 0, total: 0 }
  let isReached = false
  return (score: Score): 'reached' | 'below' | undefined => {
    if (isReached) return undefined
    const isRight = score.correct > last.correct
    const isWrong = score.total > last.total && !isRight
    if (score.total === last.total + 1) results.push(isRight)
    last = score
    isReached = results.length >= rounds && results.slice(-rounds).filter(Boolean).length >= needed
    if (isReached) return 'reached'
    return isWrong && score.total >= rounds ? 'below' : undefined
  }
}

/** Counts the dictations that were good enough; answers true once, when there were enough. */
export function followDictationRounds({
  rounds,
  minPercent = DEFAULT_MIN_PERCENT,
}: DictationCheck) {
  let wasShown = false
  let goodRounds = 0
  return (percentText: string | undefined): boolean => {
    const isNew = percentText !== undefined && !wasShown
    wasShown = percentText !== undefined
    const percent = parsePercent(percentText)
    if (!isNew || percent === undefined || percent < minPercent) return false
    goodRounds += 1
    return goodRounds === rounds
  }
}
