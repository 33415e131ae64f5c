import { useEffect, useEffectEvent } from 'react'
import { isEditableField } from '../../platform'

/**
 * Keys that play from anywhere on the page, once however long they stay down. The game tells
 * whether a key was one of its own; texts and commands keep theirs.
 */
export function usePlayKeys(play: (key: string) => boolean): void {
  const playKey = useEffectEvent((event: KeyboardEvent) => {
    if (event.repeat || event.ctrlKey || event.metaKey || event.altKey) return
    if (isEditableField(event.target as Element | null)) return
    if (play(event.key)) event.preventDefault()
  })
  useEffect(() => {
    const listen = (event: KeyboardEvent) => playKey(event)
    window.addEventListener('keydown', listen)
    return () => window.removeEventListener('keydown', listen)
  }, [])
}
