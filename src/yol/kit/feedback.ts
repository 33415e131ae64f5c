import { useCallback, useState } from 'react'
import { useOneShot } from './useOneShot'

export type FeedbackKind = 'good' | 'retry'

const FEEDBACK_MS = 900

export function tapFeedback(target: number[], position: number, played: number): FeedbackKind {
  return target[position] === played ? 'good' : 'retry'
}

/** The last feedback; its number grows, so that the same kind twice shows twice. */
export interface FeedbackFx {
  kind: FeedbackKind
  n: number
}

/** A feedback effect that goes away by itself. */
export function useFeedbackFx() {
  const [last, setLast] = useState({ n: 0, kind: undefined as FeedbackKind | undefined })
  const feedback = useCallback((kind: FeedbackKind) => setLast(({ n }) => ({ kind, n: n + 1 })), [])
  const clear = () => setLast(({ n }) => ({ n, kind: undefined }))
  useOneShot(last.kind && FEEDBACK_MS, clear, last.n)
  const fx: FeedbackFx | undefined = last.kind && { kind: last.kind, n: last.n }
  return { fx, feedback }
}
