/*
 * Holds a ready drawing of eyes and mouth for each mood, in the head's unturned coordinates and
 * centred on x 100. Head places and turns them, so nothing here depends on the pose.
 */
import type { ReactNode } from 'react'
import type { Mood } from './poses'

export const INK = '#1b1640'
const TONGUE = '#ef7d63'

/**
 * One path may hold several strokes: a second M in d lifts the pen, which is how both eyes or
 * brows fit in one line.
 */
function Line({ d, width = 3.2 }: { d: string; width?: number }) {
  return <path d={d} fill="none" stroke={INK} strokeWidth={width} strokeLinecap="round" />
}

interface EyesProps {
  y?: number
  /** Where the light in his eyes lies, and so where he looks. */
  lightX?: number
  lightY?: number
}

/**
 * Both eyes get the same offsets, not mirrored ones, so they look the same way. With lightX 2.4
 * the large lights lie at x 88.4 and 116.4; a negative lightY is up.
 */
function OpenEyes({ y = 42, lightX = -2.3, lightY = -2.6 }: EyesProps) {
  return [86, 114].map((x) => (
    <g key={x} transform={`translate(${x} ${y})`} fill="#ffffff">
      <circle r={7.5} fill={INK} />
      <circle cx={lightX} cy={lightY} r={2.7} />
      <circle cx={2.4} cy={2.6} r={1.2} />
    </g>
  ))
}

function SmilingEyes() {
  return <Line d="M79.5 43Q86 33 92.5 43M107.5 43Q114 33 120.5 43" width={3.6} />
}

/**
 * The tongue has to follow the mouth, or the dark shape would hide it.
 */
function Laugh() {
  return (
    <>
      <path d="M91.5 49.5Q100 51.5 108.5 49.5Q108 59.5 100 59.5T91.5 49.5Z" fill={INK} />
      <path d="M95.4 57Q100 53.6 104.6 57Q102.6 59.5 100 59.5T95.4 57Z" fill={TONGUE} />
    </>
  )
}

const laughing = (
  <>
    <SmilingEyes />
    <Laugh />
  </>
)

export const faces: Record<Mood, ReactNode> = {
  idle: (
    <>
      <OpenEyes />
      <Line d="M94 50Q100 56 106 50" />
    </>
  ),
  happy: (
    <>
      <SmilingEyes />
      <Line d="M92.5 49.5Q100 58 107.5 49.5" />
    </>
  ),
  cheer: laughing,
  playing: laughing,
  talking: (
    <>
      <OpenEyes />
      <ellipse cx={100} cy={53.5} rx={5.4} ry={4.6} fill={INK} />
      <path d="M96.6 56Q100 53.4 103.4 56Q102 58 100 58T96.6 56Z" fill={TONGUE} />
    </>
  ),
  thinking: (
    <>
      <Line d="M79 30.5Q85 27.6 91 30M108 28Q114 24.6 120 27.6" width={2.4} />
      <OpenEyes y={41} lightX={2.4} lightY={-3} />
      <Line d="M96 54Q100.5 51 105 53.4" />
    </>
  ),
  sleepy: (
    <>
      <Line d="M79.5 41.5Q86 49 92.5 41.5M107.5 41.5Q114 49 120.5 41.5" width={3.4} />
      <ellipse cx={100} cy={54} rx={2.8} ry={2.3} fill={INK} />
    </>
  ),
}
