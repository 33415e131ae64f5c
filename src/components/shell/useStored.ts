import { useCallback, useEffect, useRef, useState } from 'react'
import { onceOpenedLate } from '../../db'

/**
 * A value that is stored on the device; undefined until it is loaded. It is loaded when the screen
 * opens, again when the child comes back to it, as another window may have changed it, and when a
 * slow database answers late.
 */
export function useStored<Value>(load: () => Promise<Value>) {
  const [value, setValue] = useState<Value>()
  const isShown = useRef(true)
  const reload = useCallback(async () => {
    const loaded = await load()
    if (isShown.current) setValue(loaded)
  }, [load])
  useEffect(() => {
    isShown.current = true
    void reload()
    onceOpenedLate(reload)
    window.addEventListener('focus', reload)
    return () => {
      isShown.current = false
      window.removeEventListener('focus', reload)
    }
  }, [reload])
  return { value, setValue, reload }
}
