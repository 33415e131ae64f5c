import { useCallback, useEffect, useState } from 'react'
import type { ClassSource, TaughtClass } from '../../store/classes'
import { useLatestAnswer } from '../shell/useLatestAnswer'

/** The active classes of a source. Without an answer there are none, and the failure is told. */
export function useClassList(source: ClassSource) {
  const [classes, setClasses] = useState<TaughtClass[]>()
  const [hasFailed, setHasFailed] = useState(false)
  const latest = useLatestAnswer()

  const reload = useCallback(async () => {
    try {
      await latest(source.listClasses(), setClasses)
      setHasFailed(false)
    } catch {
      setClasses([])
      setHasFailed(true)
    }
  }, [source, latest])

  useEffect(() => {
    void reload()
  }, [reload])

  return { classes, hasFailed, reload }
}
