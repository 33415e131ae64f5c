import type { StoryScene } from '@tuvo/lessons'
import { BIRCH, BIRCH_LINE, BIRCH_SIDE, Cut } from '@tuvo/ui/drawing/cut'
import { boxPath, discPath, Rod, Stroke } from '@tuvo/ui/drawing/games'
import { Cloud } from '@tuvo/ui/drawing/toys'
import type { ReactNode } from 'react'

const SKIN = '#fdeed5'
const HAIR = '#4f3a5e'
const DUSK = ['#3d3a7c', '#7d5590']
const MOON = 'M6 -26A26 26 0 1 0 24 14A21 21 0 0 1 6 -26Z'
const FRAME = boxPath(3, 3, 112, 71, 11)
const stone = (degree: number) => `var(--g-stone-${degree})`

/** A thin piece of plywood in the picture. */
function Piece({ d, paint = BIRCH }: { d: string; paint?: string }) {
  return <Cut d={d} paint={paint} height={1.6} rim={2} hasShadow={false} />
}

/** Land from the left edge to the right one. */
function Ground({ y, top = 'H115', paint }: { y: number; top?: string; paint: string }) {
  return <path d={`M3 ${y}${top}V63A11 11 0 0 1 104 74H14A11 11 0 0 1 3 63Z`} fill={paint} />
}

function Moon({ size }: { size: number }) {
  return (
    <g transform={`scale(${size})`}>
      <path d={MOON} fill="var(--g-window)" stroke={BIRCH} strokeWidth={4} />
    </g>
  )
}

interface ChildProps {
  shirt: string
  /** From the hip, and from the shoulder. */
  legs: [string, string]
  arms: [string, string]
  head: [x: number, y: number]
  /** How far to the right the child looks. */
  look?: number
}

/** A peg child that stands on y 0 and is about 44 high. */
function Child({ shirt, legs, arms, head: [x, y], look = 0 }: ChildProps) {
  return (
    <>
      {legs.map((leg) => (
        <Rod key={leg} d={leg} color={BIRCH_LINE} width={3} />
      ))}
      <Rod d={arms[0]} color={shirt} width={3} />
      <Piece d="M-5 -30Q0 -33 5 -30L7 -13H-7Z" paint={shirt} />
      <g transform={`translate(${x} ${y})`}>
        <Piece d={discPath(0, 0, 8.5)} paint={SKIN} />
        <path d="M-8.3 -1A8.4 8.4 0 0 1 8.3 -1Q3 -2 1 -5Q-3 -1 -8.3 -1Z" fill={HAIR} />
        <g transform={`translate(${look} 0)`}>
          <Stroke d="M-2.6 1.5V1.6M3 1.5V1.6" width={2.4} />
          <Stroke d="M-1.4 4.6Q0.2 6 1.8 4.6" width={1.2} />
        </g>
      </g>
      <Rod d={arms[1]} color={shirt} width={3} />
    </>
  )
}

function Sleeping() {
  return (
    <>
      <g transform="translate(95 20)">
        <Moon size={0.42} />
      </g>
      <Ground y={64} paint={DUSK[1]} />
      <Piece d="M14 66V36Q14 32 18 32T22 36V66ZM98 66V46Q98 42 102 42T106 46V66Z" />
      <Piece d={boxPath(20, 52, 80, 12, 3)} paint="var(--g-wall)" />
      <Piece d={boxPath(23, 43, 26, 11, 5)} paint="var(--g-wall)" />
      <g transform="translate(40 41)">
        <Piece d={discPath(0, 0, 9)} paint={SKIN} />
        <path d="M-8.8 2A9 9 0 0 1 4 -8Q0 -3 -3 -2Q-6 2 -8.8 2Z" fill={BIRCH_LINE} />
        <Stroke d="M-3 1.5Q-1.2 3.6 .6 1.5M3.6 1.5Q5 3.4 6.6 1.5M2 5.2V5.3" width={1.4} />
      </g>
      <Piece d="M46 54Q48 41 62 43Q84 39 100 47V60H46Z" paint={stone(5)} />
      <Stroke d="M54 22h6l-6 7h6M64 10h8l-8 9h8" width={2.2} color={SKIN} />
    </>
  )
}

function Running() {
  return (
    <>
      <circle
        cx={98}
        cy={18}
        r={8}
        fill="var(--g-window)"
        stroke="var(--g-honey)"
        strokeWidth={4}
      />
      <Ground y={58} top="Q60 52 115 60" paint="var(--g-leaf)" />
      <Stroke d="M10 32H34M14 43H30M8 54H32" width={2.6} color="#ffffff" />
      <g transform="translate(66 66) rotate(9)">
        <Child
          shirt={stone(1)}
          legs={['M-1 -14L-10 -9L-19 -14', 'M1 -14L10 -11L9 -1L13 -1']}
          arms={['M-2 -27L-11 -23L-14 -30', 'M2 -27L9 -20L17 -25']}
          head={[5, -38]}
          look={2}
        />
      </g>
    </>
  )
}

function Rain() {
  return (
    <>
      <Ground y={62} top="Q60 56 115 62" paint="var(--g-leaf)" />
      <ellipse cx={36} cy={68} rx={20} ry={4} fill="#4f8fd6" />
      <Stroke d="M18 41l-4 9M30 49l-4 9M42 41l-4 9M54 49l-4 9" width={4} color="#2f6fc0" />
      <g transform="translate(34 24) scale(.5)">
        <Cloud />
      </g>
      <g transform="translate(90 68) scale(.82)">
        <Child
          shirt={stone(6)}
          legs={['M-3 -14V-1', 'M3 -14V-1']}
          arms={['M-3 -27L-9 -19', 'M3 -27L-8 -26']}
          head={[2, -37]}
        />
      </g>
      <Stroke d="M82 48V22" width={2.2} color={BIRCH} />
      <Piece
        d="M62 29C64 8 106 8 108 29Q102 24 96.5 29Q91 24 85 29Q79 24 73.5 29Q68 24 62 29Z"
        paint={stone(6)}
      />
    </>
  )
}

function Hill() {
  return (
    <>
      <g transform="translate(26 28) scale(.4)">
        <Cloud />
      </g>
      <path
        d="M3 68Q34 64 62 42Q78 26 92 28Q106 30 115 52V63A11 11 0 0 1 104 74H14A11 11 0 0 1 3 63Z"
        fill={stone(3)}
      />
      <path
        d="M14 71Q44 66 66 49Q80 37 90 35"
        fill="none"
        stroke="#ffffff"
        strokeWidth={3.4}
        strokeLinecap="round"
        strokeDasharray="0 7"
      />
      <Stroke d="M94 30V10" width={2.2} color={BIRCH} />
      <Piece d="M95 10L109 14.5L95 19Z" paint={stone(1)} />
      <g transform="translate(54 55) rotate(6) scale(.84)">
        <Child
          shirt={stone(7)}
          legs={['M-2 -14L-5 -7L-10 2', 'M2 -14L10 -13L10 -5']}
          arms={['M-2 -27L-9 -21L-5 -17', 'M2 -26L8 -21L15 -25']}
          head={[4, -38]}
          look={1.6}
        />
        <Rod d="M16 -34V-4" color={BIRCH_SIDE} width={1} />
      </g>
    </>
  )
}

const FOOTPRINT = 'M-5 0C-5 -2.2 -2 -1.6 0 -2.6S4.4 -2.4 4.4 0S2 2.6 0 2.4S-5 2.2 -5 0Z'
const FOOTPRINTS = ['14 69', '23 63.5', '32 69', '41 63.5']

function Tiptoe() {
  return (
    <>
      <Piece d={boxPath(84, 12, 22, 24, 3)} paint={DUSK[0]} />
      <g transform="translate(95.5 24)">
        <Moon size={0.27} />
      </g>
      <Ground y={58} paint={BIRCH_SIDE} />
      {FOOTPRINTS.map((place) => (
        <path key={place} d={FOOTPRINT} transform={`translate(${place})`} fill={stone(2)} />
      ))}
      <g transform="translate(60 68)">
        <Child
          shirt={stone(4)}
          legs={['M-2 -14L-5 -7L-7 -1L-3 1', 'M2 -14L9 -12L8 -3L12 -1']}
          arms={['M-3 -27L-12 -25L-16 -31', 'M3 -26L12 -25L6.5 -32']}
          head={[1, -39.5]}
          look={1.6}
        />
      </g>
      <Piece d="M84 69C81 59 90 54 99 55C108 56 112 62 110 69Z" paint="var(--g-leaf)" />
      <Piece
        d="M81.5 62L82 54L86 57H91L95 54L95.5 62C96 67 92 69 88.5 69S81 67 81.5 62Z"
        paint="var(--g-leaf)"
      />
      <Stroke d="M84.5 62.5Q86 64 87.5 62.5M90 62.5Q91.5 64 93 62.5" width={1.2} />
    </>
  )
}

const BALLOONS = [
  [24, 24, 1],
  [77, 18, 4],
  [101, 27, 6],
] as const
const CONFETTI = [
  [41, 13, 5],
  [12, 46, 3],
  [60, 9, 7],
  [90, 47, 5],
  [37, 54, 7],
  [100, 11, 3],
] as const

function Party() {
  return (
    <>
      <Ground y={62} paint="var(--g-leaf)" />
      {BALLOONS.map(([x, y, degree]) => (
        <g key={x} transform={`translate(${x} ${y})`}>
          <Stroke d="M0 11q4 6 0 12t0 12" width={1.3} />
          <Piece d="M0 -11C12 -11 11 6 0 11C-11 6 -12 -11 0 -11Z" paint={stone(degree)} />
        </g>
      ))}
      {CONFETTI.map(([x, y, degree]) => (
        <rect
          key={x}
          x={x - 3}
          y={y - 3}
          width={6}
          height={6}
          rx={1.5}
          fill={stone(degree)}
          transform={`rotate(${x} ${x} ${y})`}
        />
      ))}
      <g transform="translate(52 70)">
        <Child
          shirt={stone(2)}
          legs={['M-3 -14L-5 -1', 'M3 -14L6 -1']}
          arms={['M-3 -27L-13 -31L-15 -40', 'M3 -27L13 -31L15 -40']}
          head={[0, -38]}
        />
        <Piece d="M-6 -44L0 -56L6 -44Q0 -47 -6 -44Z" paint="var(--g-honey)" />
      </g>
    </>
  )
}

const scenes: Record<StoryScene['id'], [back: string, scene: ReactNode]> = {
  sleeping: [DUSK[0], <Sleeping key="sleeping" />],
  running: ['var(--g-sky)', <Running key="running" />],
  rain: ['#8fa3c8', <Rain key="rain" />],
  hill: ['var(--g-sky)', <Hill key="hill" />],
  tiptoe: [DUSK[1], <Tiptoe key="tiptoe" />],
  party: ['#ffe9b8', <Party key="party" />],
}

/** A little story in a birch frame. */
export function StoryArt({ scene }: { scene: StoryScene['id'] }) {
  const [back, drawing] = scenes[scene]
  return (
    <svg className="story-art" viewBox="0 0 122 82" aria-hidden="true" data-scene={scene}>
      <Cut d={FRAME} paint={back} height={4} />
      {drawing}
      <path d={FRAME} fill="none" stroke={BIRCH} strokeWidth={4} />
    </svg>
  )
}
