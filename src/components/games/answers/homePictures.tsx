import { Fir, House, Sign, Tree } from '@tuvo/ui/drawing/toys'
import type { ComponentType } from 'react'

interface PlaceProps {
  toy: ComponentType
  x: number
  y: number
  size: number
}

function Place({ toy: Toy, x, y, size }: PlaceProps) {
  return (
    <g transform={`translate(${x} ${y}) scale(${size})`}>
      <Toy />
    </g>
  )
}

/** Wider than the picture, for answers that are wider than it. */
const land = 'M-400 104Q-300 84 -200 98T0 98T130 96T250 92T380 100T640 92V160H-400Z'

/** A field with a path of dots. */
function Field({ path }: { path: string }) {
  return (
    <>
      <path d={land} fill="var(--g-land-2)" />
      <path
        d={path}
        fill="none"
        stroke="var(--g-wall)"
        strokeWidth={9}
        strokeLinecap="round"
        strokeDasharray="0 18"
      />
    </>
  )
}

/** The path has come home. */
export const homePicture = (
  <>
    <Field path="M-302 124Q-200 146 -100 132T96 116" />
    <Place toy={House} x={132} y={122} size={1.75} />
    <Place toy={Tree} x={206} y={122} size={1.1} />
  </>
)

/** The path goes on, past a signpost. */
export const awayPicture = (
  <>
    <Field path="M-302 124Q-200 112 -100 126T34 118T130 122T236 112T330 124T430 112T640 116" />
    <Place toy={Sign} x={74} y={112} size={1.5} />
    <Place toy={Fir} x={196} y={98} size={0.8} />
    <Place toy={Fir} x={172} y={104} size={0.6} />
  </>
)
