import { type CSSProperties, type ReactNode, useLayoutEffect, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { useWorldOn } from '../../store/worldMode'
import type { Size } from './geometry'
import { readSignature, useStableLayoutMode } from './layoutMode'
import './dunya.css'

const WIDEST = 1120
const TALLEST = 760

interface WorldOrFlatProps {
  /** Whether the world can be seen and touched in a box of this size. */
  fits(box: Size): boolean
  world(box: Size): ReactNode
  /** The same game without a world: same buttons, labels and test ids. Styles: --box-w, --box-h. */
  flat: ReactNode
}

/** The picture of a game in the room that is there: as a little world, or flat. */
export function WorldOrFlat({ fits, world, flat }: WorldOrFlatProps) {
  const room = useRef<HTMLDivElement>(null)
  const [box, setBox] = useState<Size>({ w: 0, h: 0 })
  /** The size of the window when the room was measured. It may have changed since. */
  const measuredIn = useRef(readSignature())
  const isMeasured = box.w > 0
  const isWanted = useWorldOn().on && (!isMeasured || fits(box))
  const isWorld = useStableLayoutMode(isWanted, isMeasured, () => measuredIn.current)

  useLayoutEffect(() => {
    const element = room.current!
    const measure = () => {
      const w = Math.min(WIDEST, element.clientWidth)
      const h = Math.min(TALLEST, element.clientHeight)
      measuredIn.current = readSignature()
      setBox((last) => (last.w === w && last.h === h ? last : { w, h }))
    }
    measure()
    // At once, or a picture with the old size would come first.
    const observer = new ResizeObserver(() => flushSync(measure))
    observer.observe(element)
    return () => observer.disconnect()
  }, [])

  const boxVars = { '--box-w': `${box.w}px`, '--box-h': `${box.h}px` } as CSSProperties
  return (
    <div ref={room} className="dn-room" style={boxVars}>
      {isWorld ? isMeasured && world(box) : flat}
    </div>
  )
}
