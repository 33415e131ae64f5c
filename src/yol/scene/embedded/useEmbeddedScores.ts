import { type DictationCheck, isDictationCheck, type PackStep } from '@tuvo/lessons'
import { type RefObject, useEffect, useEffectEvent } from 'react'
import type { FeedbackKind } from '../../kit/feedback'
import { stepKindOf } from '../../kit/steps'
import {
  followDictationRounds,
  followRoundsGoal,
  parsePercent,
  percentFeedback,
  readPercentText,
  readScore,
  scoreFeedback,
} from './scores'

type Block = RefObject<HTMLElement | null>

const scoreChanges = { subtree: true, attributeFilter: ['data-correct', 'data-total'] }
const textChanges = { subtree: true, childList: true, characterData: true }

/** Calls back after each change inside the block, until the answered function is called. */
function watch(block: Block, changes: MutationObserverInit, onChange: (block: Element) => void) {
  const { current } = block
  if (!current) return undefined
  const observer = new MutationObserver(() => onChange(current))
  observer.observe(current, changes)
  return () => observer.disconnect()
}

/** Reports each answer that the embedded page has judged. */
export function useScoreFeedback(
  block: Block,
  mode: 'dictation' | 'home' | undefined,
  onAnswer: (kind: FeedbackKind) => void,
): void {
  const report = useEffectEvent(onAnswer)
  useEffect(() => {
    if (mode === 'home') {
      let last = (block.current && readScore(block.current)) ?? { correct: 0, total: 0 }
      return watch(block, { ...textChanges, ...scoreChanges }, (page) => {
        const score = readScore(page)
        const kind = score && scoreFeedback(last, score)
        last = score ?? last
        if (kind) report(kind)
      })
    }
    if (mode === 'dictation') {
      let last: string | undefined
      return watch(block, textChanges, (page) => {
        const text = readPercentText(page)
        const percent = text === last ? undefined : parsePercent(text)
        last = text
        if (percent !== undefined) report(percentFeedback(percent))
      })
    }
    return undefined
  }, [block, mode])
}

/** Follows the home game until enough of its last rounds were right. */
export function useRoundsGoal(
  block: Block,
  rounds: number | undefined,
  onReached: () => void,
  onBelow: () => void,
): void {
  const report = useEffectEvent((outcome: 'reached' | 'below') =>
    outcome === 'reached' ? onReached() : onBelow(),
  )
  useEffect(() => {
    if (rounds === undefined) return undefined
    const follow = followRoundsGoal(rounds)
    const check = (page: Element) => {
      const score = readScore(page)
      const outcome = score && follow(score)
      if (outcome) report(outcome)
    }
    if (block.current) check(block.current)
    return watch(block, scoreChanges, check)
  }, [block, rounds])
}

/** Follows the dictations until enough of them were good. */
export function useDictationRounds(
  block: Block,
  check: DictationCheck | undefined,
  onReached: () => void,
): void {
  const report = useEffectEvent(onReached)
  useEffect(() => {
    if (!check) return undefined
    const follow = followDictationRounds(check)
    return watch(block, textChanges, (page) => {
      if (follow(readPercentText(page))) report()
    })
  }, [block, check])
}

export interface EmbeddedReports {
  onAnswer(kind: FeedbackKind): void
  /** The step is won. */
  onReached(): void
  /** There were enough rounds, but too many wrong answers. */
  onBelow(): void
}

/**
 * Reads from the screen of an embedded ear game how the child does, as the game knows nothing of
 * the lesson. The order of the calls matters: the praise for the step must come before that for the
 * single dictation.
 */
export function useEmbeddedScores(block: Block, step: PackStep, reports: EmbeddedReports): void {
  const isHomeGame = step.kind === 'home_game'
  const isDictation = stepKindOf(step) === 'dictation'
  const check = step.kind === 'task' ? step.check : undefined
  const dictationCheck = isDictation && check && isDictationCheck(check) ? check : undefined
  const mode = isHomeGame ? 'home' : isDictation ? 'dictation' : undefined
  useDictationRounds(block, dictationCheck, reports.onReached)
  useScoreFeedback(block, mode, reports.onAnswer)
  useRoundsGoal(block, isHomeGame ? step.rounds : undefined, reports.onReached, reports.onBelow)
}
