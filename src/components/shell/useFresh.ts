import { useCallback, useEffect, useRef, useState } from 'react'
import { onceOpenedLate } from '../../db'

/**
 * What is stored on the device: loaded when a screen opens, and again when the child comes back to
 * it, as another window may have changed it, or once the device answers. Nothing until it is there.
 */
export function useFresh<Value>(load: () => Promise<Value>) {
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
