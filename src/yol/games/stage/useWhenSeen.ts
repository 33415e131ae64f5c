import { useEffect, useRef } from 'react'
import { whenSeen } from '../../../platform'

/** Does something at once, or as soon as the hidden page is seen again, unless the screen has gone. */
export function useWhenSeen() {
  const giveUp = useRef<() => void>(undefined)
  useEffect(() => () => giveUp.current?.(), [])
  return (action: () => void) => {
    giveUp.current = whenSeen(action)
  }
}
