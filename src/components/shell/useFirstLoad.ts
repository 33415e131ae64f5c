import { useCallback, useEffect } from 'react'
import type { useAction } from '../../cloud'
import { useAskAgain } from './useAskAgain'

/**
 * Loads what a part of a screen needs to begin with. If that fails, it shows why and tries again.
 */
export function useFirstLoad(
  { message, run, setMessage }: ReturnType<typeof useAction>,
  isMissing: boolean,
  load: () => Promise<void>,
): void {
  useEffect(() => {
    void run(load)
  }, [run, load])
  const loadAgain = useCallback(() => load().then(() => setMessage(undefined)), [load, setMessage])
  useAskAgain(isMissing && message !== undefined, loadAgain)
}
