import { Activity, type ReactNode, useCallback, useState } from 'react'
import { createPortal } from 'react-dom'

interface PlaceProps {
  isShown: boolean
  children: ReactNode
}

/** Its content lives in an element of its own, which is taken off the page while it isn't shown. */
function Place({ isShown, children }: PlaceProps) {
  const [room] = useState(() => {
    const element = document.createElement('div')
    element.className = 'player-room'
    return element
  })
  // Only once: a button that moves while it is pressed loses its click.
  const attach = useCallback((place: HTMLElement | null) => place?.append(room), [room])
  return (
    <>
      {isShown && <div ref={attach} className="player-room" />}
      {createPortal(<Activity mode={isShown ? 'visible' : 'hidden'}>{children}</Activity>, room)}
    </>
  )
}

interface KeptScenesProps {
  /** Where the lesson is. */
  position: number
  /** Whether the scene waits behind the lesson when the child goes on. */
  isKept: boolean
  children: ReactNode
}

/** Shows the scene of a step. Whoever comes back to one that was kept finds it as it was left. */
export function KeptScenes({ position, isKept, children }: KeptScenesProps) {
  const [kept, setKept] = useState<ReadonlyMap<number, ReactNode>>(() => new Map())
  const scenes = new Map(kept).set(position, children)
  if (isKept && !kept.has(position)) setKept(scenes)
  return [...scenes].map(([at, scene]) => (
    <Place key={at} isShown={at === position}>
      {scene}
    </Place>
  ))
}
