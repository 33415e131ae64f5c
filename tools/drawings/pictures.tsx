import {
  MOOD_POSES,
  type Mood,
  mirrored,
  POSES,
  type Pose,
  ZUNU_FRAME,
  Zunu,
} from '@tuvo/ui/drawing/zunu'
import type { ReactNode } from 'react'
import { renderToStaticMarkup } from 'react-dom/server'
import type { MoveFrame } from './moves'

interface Picture {
  width: number
  height: number
  viewBox: string
}

/** A picture as text; its colours are still the stylesheet's variables. */
function draw({ width, height, viewBox }: Picture, content: ReactNode): string {
  return renderToStaticMarkup(
    // biome-ignore lint/a11y/noSvgWithoutTitle: named where the picture is used
    <svg xmlns="http://www.w3.org/2000/svg" width={width} height={height} viewBox={viewBox}>
      {content}
    </svg>,
  )
}

const STILL = { width: 850, height: 900, viewBox: ZUNU_FRAME }

export function zunuPicture(pose: Pose, face: Mood): string {
  return draw(STILL, <Zunu pose={pose} face={face} />)
}

/** What his face says in each pose. */
const poseFaces = {
  walking: 'happy',
  waving: 'cheer',
  pointing: 'talking',
  listening: 'idle',
  sitting: 'idle',
} as const

/** His pictures by name: one a mood, and the poses that screens use. */
export const zunuPictures: Record<string, string> = {
  ...Object.fromEntries(
    Object.entries(MOOD_POSES).map(([mood, pose]) => [mood, zunuPicture(pose, mood as Mood)]),
  ),
  ...Object.fromEntries(
    Object.entries(poseFaces).map(([name, face]) => [
      name,
      zunuPicture(POSES[name as keyof typeof poseFaces], face),
    ]),
  ),
}

/** The size of the sheets: the still picture is 512 / 1.8 pixels wide beside their frames. */
const SHEET_SCALE = 512 / 1.8 / 210
/** A frame's canvas in his own units, wide enough for every move; his feet stand on `FOOT`. */
const CANVAS = { left: -50, top: -60, width: 300, height: 300 }
const FOOT = { x: 100, y: 214 }

export const spriteFoot = {
  x: (FOOT.x - CANVAS.left) * SHEET_SCALE,
  y: (FOOT.y - CANVAS.top) * SHEET_SCALE,
}

export function spritePicture({ pose, face, stretch = 1 }: MoveFrame, side: 'r' | 'l'): string {
  const { left, top, width, height } = CANVAS
  const squash = `translate(${FOOT.x} ${FOOT.y}) scale(${2 - stretch} ${stretch}) translate(${-FOOT.x} ${-FOOT.y})`
  return draw(
    {
      width: Math.ceil(width * SHEET_SCALE),
      height: Math.ceil(height * SHEET_SCALE),
      viewBox: `${left} ${top} ${width} ${height}`,
    },
    <g transform={squash}>
      <Zunu pose={side === 'r' ? pose : mirrored(pose)} face={face} />
    </g>,
  )
}

/** The soft oval under his feet in the lesson worlds. */
export const shadowPicture = draw(
  { width: 256, height: 142, viewBox: '0 0 256 142' },
  <>
    <radialGradient id="shadow">
      <stop stopColor="#1b1640" stopOpacity={0.42} />
      <stop offset={0.6} stopColor="#1b1640" stopOpacity={0.24} />
      <stop offset={1} stopColor="#1b1640" stopOpacity={0} />
    </radialGradient>
    <ellipse cx={128} cy={71} rx={128} ry={71} fill="url(#shadow)" />
  </>,
)

/** The app's icon: Zunu looks out of a honey-coloured block. `inset` is the room round him. */
export function iconPicture({ corner = 0, inset = 0 }): string {
  const room = 108 + inset
  return draw(
    { width: 512, height: 512, viewBox: '0 0 512 512' },
    <>
      <clipPath id="block">
        <rect width={512} height={512} rx={corner} />
      </clipPath>
      <g clipPath="url(#block)">
        <rect width={512} height={512} fill="var(--g-honey)" />
        <path d="M0 0H330L40 512H0Z" fill="#ffffff" opacity={0.22} />
        <g transform={`scale(${512 / room}) translate(${room / 2 - 100} ${inset / 2 + 11})`}>
          <Zunu pose={{ armL: 8, armR: -8 }} face="happy" />
        </g>
      </g>
    </>,
  )
}
