/*
 * Draws rows of listeners in one SVG, the first `lit` of them with raised arms and laughing faces.
 * `Audience` numbers the seats from left to right and row by row, and `Listener` derives both its
 * looks and its pieces from that number. Nothing is random, so a listener looks the same on every
 * render.
 */
import { BIRCH_SIDE, Cut } from '../cut'
import { boxPath, discPath, Rod, SHEET_INK, Stroke } from './shapes'

const SKIN = '#fdeed5'
const HAIR = ['#4f3a5e', '#b8763e']
const HAIRCUTS = [
  'M-9.4 -3A9.4 9.4 0 0 1 9.4 -3Q0 -9 -9.4 -3Z',
  'M-9.4 -3A9.4 9.4 0 0 1 9.4 -3Q3 -4 -1 -9Q-3 -4 -9.4 -3Z',
  'M-9.3 2A10 10 0 1 1 9.3 2Q8 -5 2 -6Q-6 -5 -9.3 2Z',
]
const COATS = [
  'var(--g-sky)',
  'var(--g-leaf)',
  'var(--g-door)',
  'var(--g-podium)',
  'var(--g-board)',
]

const SEATS = 6
/**
 * Width of a seat and height of a row, in SVG units. Raised hands reach nearly 20 units to each
 * side, so they stay within the 22 that half a seat allows.
 */
const SEAT = 44
const ROW = 52

const small = { height: 3, rim: 2.6, hasShadow: false }

/**
 * `side` mirrors the arm: -1 is the left of the picture, 1 the right.
 */
function RaisedArm({ side, coat }: { side: -1 | 1; coat: string }) {
  return (
    <>
      <Rod d={`M${side * 10} 12Q${side * 17} 6 ${side * 16} -9`} color={coat} width={3.4} />
      <Cut d={discPath(side * 16, -11, 3)} paint={SKIN} height={1.5} rim={1.6} hasShadow={false} />
    </>
  )
}

function Face({ claps }: { claps: boolean }) {
  if (claps)
    return (
      <>
        <Stroke d="M-5.6 -.5Q-3.6 -3.6 -1.6 -.5M1.6 -.5Q3.6 -3.6 5.6 -.5" width={1.7} />
        <path d="M-3 2.4H3Q2.6 5.8 0 5.8T-3 2.4Z" fill={SHEET_INK} />
      </>
    )
  return (
    <>
      <circle cx={-3.6} cy={-1} r={1.5} fill={SHEET_INK} />
      <circle cx={3.6} cy={-1} r={1.5} fill={SHEET_INK} />
      <Stroke d="M-2 3.2H2" width={1.5} />
    </>
  )
}

function Listener({ index, claps }: { index: number; claps: boolean }) {
  // Coats, haircuts and hair colours repeat after 5, 3 and 2 listeners, so the same combination
  // returns only after 30.
  const coat = COATS[index % COATS.length]
  return (
    <>
      <Cut d="M0 7C11 7 13.5 16 13.5 26H-13.5C-13.5 16 -11 7 0 7Z" paint={coat} {...small} />
      {claps && <RaisedArm side={-1} coat={coat} />}
      {claps && <RaisedArm side={1} coat={coat} />}
      <Cut d={discPath(0, -2, 9.5)} paint={SKIN} {...small} />
      <path d={HAIRCUTS[index % HAIRCUTS.length]} fill={HAIR[index % HAIR.length]} />
      <Face claps={claps} />
    </>
  )
}

interface AudienceProps {
  total: number
  /** How many clap, from the first seat on. */
  lit: number
}

/** Listeners on their benches, six to a row. */
export function Audience({ total, lit }: AudienceProps) {
  // A started row counts as a whole one: 13 listeners need 3 rows, the last with one seat taken.
  // The 6 units added to the height leave room for the edge of the lowest bench.
  const rows = Math.ceil(total / SEATS)
  return (
    <svg
      className="g-figure"
      viewBox={`0 0 ${SEATS * SEAT} ${rows * ROW + 6}`}
      aria-hidden="true"
      data-lit={lit}
    >
      {Array.from({ length: rows }, (_, row) => (
        <g key={row} transform={`translate(0 ${row * ROW})`}>
          {Array.from({ length: Math.min(SEATS, total - row * SEATS) }, (_, seat) => {
            // Runs on across the rows: seat 2 of row 1 has index 8 and claps once `lit` is 9. The
            // bench is painted after its row, so that it covers the lower ends of the coats.
            const index = row * SEATS + seat
            return (
              <g key={seat} transform={`translate(${seat * SEAT + SEAT / 2} 24)`}>
                <Listener index={index} claps={index < lit} />
              </g>
            )
          })}
          <Cut d={boxPath(4, 44, SEATS * SEAT - 8, 7, 3)} paint={BIRCH_SIDE} height={3} rim={2} />
        </g>
      ))}
    </svg>
  )
}
