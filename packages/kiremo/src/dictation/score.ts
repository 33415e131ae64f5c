import type { DictationNote } from './set'

export interface DictationScore {
  /** Answer notes that matched a target note. */
  correct: number
  /** Answer notes that matched nothing. */
  extra: number
  targetCount: number
  percent: number
  /** The answer notes in their order. */
  marks: (DictationNote & { correct: boolean })[]
  /** Target notes that nobody wrote. */
  missed: DictationNote[]
}

export function scoreDictation(
  targets: readonly DictationNote[],
  answers: readonly DictationNote[],
  scoreLength = false,
): DictationScore {
  const missed = [...targets]
  const marks = answers.map((answer) => {
    const index = missed.findIndex(
      ({ p, step, len }) =>
        p === answer.p && step === answer.step && (!scoreLength || len === answer.len),
    )
    if (index >= 0) missed.splice(index, 1)
    return { ...answer, correct: index >= 0 }
  })
  const correct = targets.length - missed.length
  const extra = answers.length - correct
  const points = Math.max(0, correct - extra / 2)
  const percent = targets.length === 0 ? 0 : Math.round((points * 100) / targets.length)
  return { correct, extra, targetCount: targets.length, percent, marks, missed }
}
