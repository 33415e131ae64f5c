import { useCallback, useEffect, useState } from 'react'
import type { ClassSource, TaughtClass } from '../../classroom/classes'
import { useDesk } from '../../classroom/desk'
import { useAskAgain } from '../shell/useAskAgain'
import { useLatestAnswer } from '../shell/useLatestAnswer'

function selectOnlyClass([only, ...others]: readonly TaughtClass[]): void {
  const { selectedClassId, selectClass } = useDesk.getState()
  if (only && others.length === 0 && !selectedClassId) selectClass(only.id)
}

/**
 * The active classes of a source. If they can't be loaded, the list is empty and `hasFailed` is
 * true.
 */
export function useClassList(source: ClassSource) {
  const [classes, setClasses] = useState<TaughtClass[]>()
  const [hasFailed, setHasFailed] = useState(false)
  const latest = useLatestAnswer()

  const load = useCallback(
    async (take: (loaded: TaughtClass[]) => void) => {
      try {
        await latest(source.listClasses(), take)
        setHasFailed(false)
      } catch {
        setClasses([])
        setHasFailed(true)
      }
    },
    [source, latest],
  )
  const reload = useCallback(() => load(setClasses), [load])
  const loadFirst = useCallback(
    () =>
      load((loaded) => {
        selectOnlyClass(loaded)
        setClasses(loaded)
      }),
    [load],
  )
  useEffect(() => {
    void loadFirst()
  }, [loadFirst])
  useAskAgain(hasFailed, loadFirst)

  return { classes, hasFailed, reload }
}
