import { useCallback, useEffect, useRef } from 'react'

/**
 * Takes only the answer to the latest question. An answer or a failure that comes after the next
 * question, or after the screen has gone, is dropped.
 */
export function useLatestAnswer() {
  const latest = useRef<Promise<unknown>>(undefined)
  useEffect(
    () => () => {
      latest.current = undefined
    },
    [],
  )
  return useCallback(
    async <Answer>(question: Promise<Answer>, take: (answer: Answer) => void): Promise<void> => {
      latest.current = question
      try {
        const answer = await question
        if (latest.current === question) take(answer)
      } catch (failure) {
        if (latest.current === question) throw failure
      }
    },
    [],
  )
}
