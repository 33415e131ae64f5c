import { useState } from 'react'
import { useOneShot } from './useOneShot'

/** A value that goes away after a while, such as the stone that is wrong. */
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
