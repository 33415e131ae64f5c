import { stoneColorVar } from '@tuvo/ui'
import { Cut } from '@tuvo/ui/drawing/cut'
import { boxPath, discPath, Stroke } from '@tuvo/ui/drawing/games'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'

const CRUST = '#d9964f'
const FLOUR = '#fdeed5'
const SLICE = 'M12 22V14C12 2 30 0 62 0S112 2 112 14V22Q112 28 106 28H18Q12 28 12 22Z'
const FILLING_BOX = boxPath(12, 45, 100, 15, 7)
/** High enough for its word. */
const FILLING_PLACE = boxPath(12, 42, 100, 22, 8)

/** The baker's cuts: each bread has its own. */
const CUTS = [
  'M34 12h4M50 8h4M68 10h4M86 9h4M43 19h4M60 19h4M78 19h4M95 17h3M26 20h3',
  'M32 8L42 21M52 7L62 21M72 7L82 21',
  'M22 15Q32 8 42 15T62 15T82 15T102 15',
  'M36 8L50 21M50 8L36 21M74 8L88 21M88 8L74 21',
]

function Slice({ look, y }: { look: number; y: number }) {
  return (
    <g transform={`translate(0 ${y})`}>
      <Cut d={SLICE} paint={CRUST} height={4} hasShadow={false} />
      <Stroke d={CUTS[look % CUTS.length]} width={3.8} color={FLOUR} />
    </g>
  )
}

function Layer({ d, paint }: { d: string; paint: string }) {
  return <Cut d={d} paint={paint} height={3} rim={2.5} hasShadow={false} />
}

const FILLINGS: ReactNode[] = [
  <Layer
    key="salad"
    paint="#8fbf62"
    d="M10 54Q16 44 24 52Q32 43 41 52Q50 43 59 52Q68 43 77 52Q86 43 94 52Q104 44 114 54Q114 64 104 63Q94 70 84 63Q72 70 62 63Q50 70 40 63Q28 70 20 63Q10 64 10 54Z"
  />,
  <Layer
    key="cheese"
    paint="var(--g-window)"
    d="M10 48H114V56L98 57L86 68L74 57H52L42 66L32 57L10 56Z"
  />,
  <g key="tomato">
    {[28, 62, 96].map((x) => (
      <g key={x}>
        <Layer
          d={`M${x - 18} 55A18 8.5 0 1 1 ${x + 18} 55A18 8.5 0 1 1 ${x - 18} 55Z`}
          paint="#e0604c"
        />
        <ellipse cx={x} cy={55} rx={11.5} ry={4.8} fill="#f5a184" />
      </g>
    ))}
  </g>,
  <g key="egg">
    <Layer d={boxPath(10, 47, 104, 15, 7)} paint="#fff6e6" />
    {[30, 62, 94].map((x) => (
      <ellipse key={x} cx={x} cy={54.5} rx={10} ry={4.6} fill="var(--g-honey)" />
    ))}
  </g>,
]

/** What the child wrote lies between the breads as stones. */
function OwnFilling({ degrees }: { degrees: readonly number[] }) {
  return degrees.map((degree, index) => (
    <Cut
      key={index}
      d={discPath(62 + (index - (degrees.length - 1) / 2) * 17, 54, 7.5)}
      paint={stoneColorVar(degree)}
      height={3}
      rim={2.5}
      hasShadow={false}
    />
  ))
}

/** An empty place, and what belongs there. */
function Hollow({ d, bottom, children }: { d: string; bottom: number; children: string }) {
  return (
    <>
      <path d={d} fill="none" stroke="var(--g-birch-line)" strokeWidth={3} strokeDasharray="6 6" />
      <text x={62} y={bottom}>
        {children}
      </text>
    </>
  )
}

/** A ready-made filling by its number, or the degrees that the child wrote. */
type FillingLook = number | readonly number[]

function Filling({ look }: { look: FillingLook }) {
  return typeof look === 'number' ? FILLINGS[look % FILLINGS.length] : <OwnFilling degrees={look} />
}

function Halo({ y }: { y: number }) {
  return (
    <path
      d={y === 45 ? FILLING_BOX : SLICE}
      transform={y === 45 ? undefined : `translate(0 ${y})`}
      fill="var(--g-honey)"
      stroke="var(--g-honey)"
      strokeWidth={13}
      strokeLinejoin="round"
    />
  )
}

interface SandwichPictureProps {
  bread?: number
  filling?: FillingLook
  /** The layer that sounds, from the top. */
  lit?: number
}

const LAYERS = [10, 45, 68]

/** Bread, filling, and the same bread again. */
export function SandwichPicture({ bread, filling, lit }: SandwichPictureProps) {
  const { t } = useTranslation()
  const slice = (y: number, name: 'top' | 'bottom') =>
    bread === undefined ? (
      <g transform={`translate(0 ${y})`}>
        <Hollow d={SLICE} bottom={19}>
          {t(`e4e.sandwich.${name}`)}
        </Hollow>
      </g>
    ) : (
      <Slice look={bread} y={y} />
    )
  return (
    <svg className="sandwich-picture" viewBox="0 0 124 108" aria-hidden="true">
      {lit !== undefined && <Halo y={LAYERS[lit]} />}
      {slice(68, 'bottom')}
      {filling === undefined ? (
        <Hollow d={FILLING_PLACE} bottom={57.5}>
          {t('e4e.sandwich.mid')}
        </Hollow>
      ) : (
        <Filling look={filling} />
      )}
      {slice(10, 'top')}
    </svg>
  )
}

export function BreadPicture({ look }: { look: number }) {
  return (
    <svg className="sandwich-food" viewBox="4 -6 116 44" aria-hidden="true">
      <Slice look={look} y={0} />
    </svg>
  )
}

export function FillingPicture({ look }: { look: number }) {
  return (
    <svg className="sandwich-food" viewBox="4 34 116 44" aria-hidden="true">
      <Filling look={look} />
    </svg>
  )
}
