import { useState } from 'react'
import { useOneShot } from './useOneShot'

/** A value that goes away by itself: what is wrong, shaken or pressed for a moment. */
export function useMark<Value>(ms: number, onGone?: (value: Value) => void) {
  const [mark, setMark] = useState<{ value: Value }>()
  const clear = () => {
    setMark(undefined)
    if (mark) onGone?.(mark.value)
  }
  useOneShot(mark && ms, clear, mark)
  const set = (value: Value | undefined) => setMark(value === undefined ? undefined : { value })
  return [mark?.value, set] as const
}
