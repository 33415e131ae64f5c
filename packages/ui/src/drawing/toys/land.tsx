import type { ReactNode } from 'react'

interface LandProps {
  /** The height of the drawing; its width is 100, stretched to the board. */
  height: number
  children: ReactNode
}

/** The ground of a landscape board. It is stretched, so it has soft outlines only. */
export function Land({ height, children }: LandProps) {
  return (
    <svg
      className="g-land"
      viewBox={`0 0 100 ${height}`}
      preserveAspectRatio="none"
      aria-hidden="true"
    >
      {children}
    </svg>
  )
}

/** A piece of plywood land, a little higher than the board. */
export function Terrace({ d }: { d: string }) {
  return (
    <>
      <path className="g-land-low" d={d} />
      <path className="g-land-side" d={d} />
      <path className="g-land-top" d={d} />
    </>
  )
}

/** A stream inlaid in the board. */
export function Stream({ d }: { d: string }) {
  return (
    <>
      <path className="g-land-bank" d={d} />
      <path className="g-land-water" d={d} />
    </>
  )
}
