import { type CSSProperties, type ReactNode, useId } from 'react'
import { Cut } from '../cut'

function Podium() {
  return (
    <svg className="g-podium" viewBox="-150 -40 300 96" aria-hidden="true">
      <Cut
        d="M-132 0A132 30 0 0 1 132 0A132 30 0 0 1 -132 0Z"
        paint="var(--g-podium)"
        height={12}
      />
    </svg>
  )
}

/** The lamp of the night: its cord, its shade and the light it throws. */
function Lamp() {
  const beamId = useId()
  return (
    <svg className="g-lamp" viewBox="0 0 300 620" aria-hidden="true">
      <linearGradient id={beamId} x2={0} y2={1}>
        <stop stopColor="#ffbe45" stopOpacity={0.5} />
        <stop offset={1} stopColor="#ff9d2e" stopOpacity={0.12} />
      </linearGradient>
      <path d="M128 48H172L288 590A138 30 0 0 1 12 590Z" fill={`url(#${beamId})`} />
      <path d="M148 -900H152V2H148Z" fill="var(--g-cord)" />
      <ellipse cx={150} cy={48} rx={24} ry={9} fill="#fff6d8" />
      <Cut
        d="M136 0H164L188 42Q150 56 112 42Z"
        paint="var(--g-honey)"
        height={3}
        hasShadow={false}
      />
    </svg>
  )
}

interface StandProps {
  /** Zunu's own width, as a length. Without one the stylesheet of the place sets it. */
  width?: string
  /** Off where he stands on something else, such as a shelf. */
  hasPodium?: boolean
  children: ReactNode
}

/** Zunu's place: a small round stage, by night under the lamp. */
export function Stand({ width, hasPodium = true, children }: StandProps) {
  return (
    <span className="g-stand" style={width ? ({ '--width': width } as CSSProperties) : undefined}>
      <Lamp />
      {hasPodium && <Podium />}
      {children}
    </span>
  )
}
