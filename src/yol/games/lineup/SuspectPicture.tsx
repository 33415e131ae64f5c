import { BIRCH, Cut } from '@tuvo/ui/drawing/cut'
import { discPath, SHEET_INK, Stroke } from '@tuvo/ui/drawing/games'
import type { ReactNode } from 'react'

const SKIN = '#fdeed5'
const COAT = 'var(--g-curtain)'
const BELL = 'M40 47C58 47 64 62 66 88H14C16 62 22 47 40 47Z'
const SMILE = <Stroke d="M-3.5 5.5Q0 9 3.5 5.5" width={1.8} />

interface Look {
  coat: string
  /** The head: its height and radius. */
  y: number
  r: number
  hat: string
  hatPaint: string
  band: string
  ball?: string
  face: ReactNode
}

const looks: Look[] = [
  {
    coat: BELL,
    y: 39,
    r: 14.5,
    hat: 'M26 25V17Q26 10 33 10H47Q54 10 54 17V25H62A4 4 0 0 1 62 33H18A4 4 0 0 1 18 25Z',
    hatPaint: 'var(--g-board)',
    band: 'M26 21H54V25H26Z',
    face: (
      <path
        d="M0 4.5C-4 1.5 -9 3.5 -10 7C-6 9.5 -2 9 0 7C2 9 6 9.5 10 7C9 3.5 4 1.5 0 4.5Z"
        fill="#4f3a5e"
      />
    ),
  },
  {
    coat: 'M29 47H51Q58 47 59 55L62 88H18L21 55Q22 47 29 47Z',
    y: 35,
    r: 13,
    hat: 'M30 20V7Q30 3 34 3H46Q50 3 50 7V20H56A3.5 3.5 0 0 1 56 27H24A3.5 3.5 0 0 1 24 20Z',
    hatPaint: COAT,
    band: 'M30 16H50V20H30Z',
    face: (
      <>
        <circle cx={-5} r={4.6} fill="none" stroke={SHEET_INK} strokeWidth={1.5} />
        <circle cx={5} r={4.6} fill="none" stroke={SHEET_INK} strokeWidth={1.5} />
        <Stroke d="M-2.5 8H2.5" width={1.8} />
      </>
    ),
  },
  {
    coat: 'M40 58C54 58 57 74 58 88H22C23 76 26 58 40 58Z',
    y: 50,
    r: 13.5,
    hat: 'M25 46C27 30 38 18 60 20Q66 21 63 27C55 28 54 38 55 46Z',
    hatPaint: 'var(--g-leaf)',
    band: 'M25 42H55V46H25Z',
    face: SMILE,
  },
  {
    coat: 'M40 56C62 56 72 68 73 88H7C8 68 18 56 40 56Z',
    y: 48,
    r: 16,
    hat: 'M22 43C22 24 58 24 58 43Z',
    hatPaint: 'var(--g-sky)',
    band: 'M22 39H58V43H22Z',
    ball: discPath(40, 23, 7),
    face: SMILE,
  },
]

/** One of four in the line-up. */
export function SuspectPicture({ look }: { look: number }) {
  const { coat, y, r, hat, hatPaint, band, ball, face } = looks[look % looks.length]
  const head = discPath(40, y, r)
  return (
    <svg className="g-sign" viewBox="0 0 80 96" aria-hidden="true">
      <Cut d={coat + head + hat + (ball ?? '')} rim={6} />
      <path d={coat} fill={COAT} />
      <path d={head} fill={SKIN} />
      <path d={hat} fill={hatPaint} />
      {ball && <path d={ball} fill="var(--g-wall)" />}
      <path d={band} fill={BIRCH} />
      <g transform={`translate(40 ${y + 1})`}>
        <circle cx={-5} r={2.3} fill={SHEET_INK} />
        <circle cx={5} r={2.3} fill={SHEET_INK} />
        {face}
      </g>
    </svg>
  )
}

/** Whoever it is that the child has to find. */
export function MysteryPicture() {
  return (
    <svg className="g-picture" viewBox="0 0 80 96" aria-hidden="true">
      <Cut d={BELL + discPath(40, 31, 22)} paint={COAT} rim={6} />
      <path d={BELL + discPath(40, 31, 22)} fill={COAT} />
      <Stroke
        d="M32 25C32 14 48 14 48 25C48 32 40 32 40 38M40 46V46.1"
        width={5}
        color="var(--g-window)"
      />
    </svg>
  )
}
