import { useEffect, useRef } from 'react'

/** Does something at once, or as soon as the hidden page is looked at again. */
export function useWhenSeen() {
  const drop = useRef<() => void>(undefined)
  useEffect(() => () => drop.current?.(), [])
  return (action: () => void) => {
    if (!document.hidden) return action()
    const look = () => {
      if (document.hidden) return
      drop.current?.()
      action()
    }
    drop.current = () => document.removeEventListener('visibilitychange', look)
    document.addEventListener('visibilitychange', look)
  }
}
