import { Activity, type ReactNode, useCallback, useState } from 'react'
import { createPortal } from 'react-dom'

interface PlaceProps {
  isShown: boolean
  children: ReactNode
}

/**
 * A place for one scene. The scene keeps its own element, which leaves the page while it is hidden.
 */
function Place({ isShown, children }: PlaceProps) {
  const [room] = useState(() => {
    const element = document.createElement('div')
    element.className = 'player-room'
    return element
  })
  // The same function each time, so that the element isn't attached anew: a button that is moved
  // while it is pressed loses its click.
  const attach = useCallback((place: HTMLElement | null) => place?.append(room), [room])
  return (
    <>
      {isShown && <div ref={attach} className="player-room" />}
      {createPortal(<Activity mode={isShown ? 'visible' : 'hidden'}>{children}</Activity>, room)}
    </>
  )
}

interface KeptScenesProps {
  /** The step that is shown. */
  position: number
  /** Whether the scene stays alive, but hidden, when the child goes on. */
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
