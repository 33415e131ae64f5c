import { degreeColorClass, joinClasses, stoneClass } from '@tuvo/ui'
import type { ComponentPropsWithRef, CSSProperties, ReactNode } from 'react'
import './degree-bands.css'

interface DegreeBandsProps extends Omit<ComponentPropsWithRef<'div'>, 'children'> {
  /** From the highest to the lowest. */
  degrees: readonly number[]
  label: string
  /** The help for a child who hesitates. */
  glows?: boolean
  /** What lies on the paper: lines in a box of 100 × 100, and dots. */
  children?: ReactNode
  testId?: string
}

/**
 * Coloured bands of paper, one for each stone, for a finger to draw on. `ref` gets the field beside
 * the numbers, in which the way of the finger is measured.
 */
export function DegreeBands(props: DegreeBandsProps) {
  const { degrees, label, glows, children, testId, ref, ...area } = props
  return (
    <div
      className={joinClasses('degree-bands', glows && 'rv-yol-glow')}
      style={{ '--rows': degrees.length } as CSSProperties}
    >
      <div
        role="application"
        aria-label={label}
        // biome-ignore lint/a11y/noNoninteractiveTabindex: keys draw here too
        tabIndex={0}
        className="degree-bands__sheet"
        data-testid={testId}
        {...area}
      >
        {degrees.map((degree) => (
          <i key={degree} className={degreeColorClass(degree, 'degree-band')} data-degree={degree}>
            <b className={degreeColorClass(degree)}>{degree === 8 ? 1 : degree}</b>
          </i>
        ))}
        <div ref={ref} className="band-field">
          {children}
        </div>
      </div>
    </div>
  )
}

interface DrawnLineProps {
  /** 0 to 1, from the left and from the top. */
  line: readonly { x: number; y: number }[]
  /** It has become stones. */
  isFaded: boolean
}

/** The finger's way, in a box of 100 × 100. */
export function DrawnLine({ line, isFaded }: DrawnLineProps) {
  if (line.length < 2) return null
  const way = line.map(({ x, y }) => `${(x * 100).toFixed(2)} ${(y * 100).toFixed(2)}`).join('L')
  return (
    <g opacity={isFaded ? 0.35 : 1}>
      <path className="band-halo" d={`M${way}`} />
      <path className="band-line" d={`M${way}`} />
    </g>
  )
}

interface BandDotProps {
  degree: number
  /** 0 to 1, from left to right. */
  x: number
  /** The band, from the top. */
  row: number
  state?: 'idle' | 'lit' | 'ok' | 'no'
  testId?: string
}

const looks = { idle: undefined, lit: 'is-lit', ok: 'is-correct', no: 'is-retry' }

/** A stone that the line has become. */
export function BandDot({ degree, x, row, state = 'idle', testId }: BandDotProps) {
  return (
    <i
      className={joinClasses(stoneClass(degree), 'band-dot', looks[state])}
      style={{ '--x': x, '--row': row } as CSSProperties}
      data-degree={degree}
      data-state={state}
      data-testid={testId}
      aria-hidden="true"
    >
      {degree === 8 ? 1 : degree}
    </i>
  )
}
