import { Cut } from '@tuvo/ui/drawing/cut'
import { Cloud } from '@tuvo/ui/drawing/toys'
import type { CSSProperties, ReactNode } from 'react'

/** What is seen far away: it tells where this land lies. */
export type Horizon = 'hills' | 'peaks' | 'viaduct' | 'wood' | 'town'

const LOW_HILLS = 'M0 164Q160 134 330 158T640 152T800 160V200H0Z'

/** A row of round trees: how wide each is, and how high it grows. */
function treeLine(width: number, heightOf: (index: number) => number): string {
  const trees = Array.from({ length: Math.ceil(800 / (2 * width)) }, (_, index) => {
    const height = heightOf(index)
    return `q5 ${-height} ${width} ${-height}t${width} ${height}`
  })
  return trees.join('')
}

const horizons: Record<Horizon, { far: ReactNode; near: string }> = {
  hills: {
    far: <path d="M0 120Q120 60 260 104T520 90T800 110V200H0Z" />,
    near: 'M0 158Q160 108 330 146T640 138T800 150V200H0Z',
  },
  peaks: {
    far: (
      <>
        <path d="M0 60L54 8Q64 0 74 8L176 118L240 66L330 112H500L590 74L640 112L726 14Q738 2 750 14L800 62V200H0Z" />
        <path
          className="dn-snow"
          d="M22 39L54 8Q64 0 74 8L104 40L84 34L66 48L46 34ZM698 46L726 14Q738 2 750 14L780 43L758 38L740 52L720 38Z"
        />
      </>
    ),
    near: 'M0 164Q160 120 330 152T640 146T800 156V200H0Z',
  },
  viaduct: {
    far: (
      <>
        <path d="M0 84Q90 50 200 84H600Q720 40 800 76V200H0Z" />
        <path
          className="dn-hollow"
          d={[216, 280, 344, 408, 472, 536]
            .map((x) => `M${x} 200V126a24 24 0 0 1 48 0V200Z`)
            .join('')}
        />
      </>
    ),
    near: LOW_HILLS,
  },
  wood: {
    far: <path d={`M0 200V110${treeLine(34, (index) => 42 + ((index * 17) % 26))}V200Z`} />,
    near: `M0 200V150${treeLine(25, (index) => 26 + ((index * 11) % 14))}V200Z`,
  },
  town: {
    far: (
      <path d="M0 200V120H54V84H112V130H150V62L182 40L214 62V118H262V92H330V200H470V76H528V110H566V52H630V126H668V88L700 66L732 88V130H800V200Z" />
    ),
    near: 'M0 200V156H80V140H140V160H230V146H560V162H640V144H700V158H800V200Z',
  },
}

const STARS = [
  [8, 15],
  [19, 57.5],
  [31, 35],
  [47, 77.5],
  [62, 55],
  [74, 32.5],
  [88, 75],
] as const

function Cord({ length }: { length: number }) {
  return <path d={`M0 ${-length}V-420`} stroke="var(--g-cord)" strokeWidth={1.6} opacity={0.4} />
}

function Moon() {
  return (
    <svg className="dn-moon" viewBox="-24 -24 48 48" aria-hidden="true">
      <Cord length={14} />
      <Cut
        d="M6 -18A18 18 0 1 0 16 10A20 20 0 0 1 6 -18Z"
        paint="var(--g-honey)"
        height={3}
        rim={3}
        hasShadow={false}
      />
    </svg>
  )
}

interface SkyProps {
  /** Where the child is looking, from 0 at the left to 1. */
  focus: number
  horizon: Horizon
}

/** Stars, clouds on their cords, and two silhouettes that move a little with the eye. */
export function Sky({ focus, horizon }: SkyProps) {
  const { far, near } = horizons[horizon]
  const shift = (reach: number) => ({ transform: `translateX(${(0.5 - focus) * reach}px)` })
  return (
    <div className="dn-sky" aria-hidden="true">
      <div className="dn-stars">
        {STARS.map(([x, y]) => (
          <i key={x} style={{ left: `${x}%`, top: `${y}%` } as CSSProperties} />
        ))}
      </div>
      <svg
        className="dn-land-far"
        viewBox="0 0 800 200"
        preserveAspectRatio="none"
        style={shift(26)}
        aria-hidden="true"
      >
        {far}
      </svg>
      <svg
        className="dn-land-near"
        viewBox="0 0 800 200"
        preserveAspectRatio="none"
        style={shift(42)}
        aria-hidden="true"
      >
        <path d={near} />
      </svg>
      <div className="dn-clouds" style={shift(14)}>
        <svg viewBox="-36 -36 72 48" aria-hidden="true">
          <Cord length={22} />
          <Cloud />
        </svg>
        <svg viewBox="-36 -36 72 48" aria-hidden="true">
          <Cord length={22} />
          <Cloud />
        </svg>
      </div>
      <Moon />
    </div>
  )
}
