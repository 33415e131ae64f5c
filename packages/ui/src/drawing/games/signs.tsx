/*
 * Draws every sign of the games by name in one square SVG. `Sign` looks the drawing up in `signs`
 * and hands it the remaining properties, and the types derived from that table tie each name to
 * the values its drawing takes. The drawings share a space from -50 to 50 with the origin in the
 * middle. Many paint with `currentColor`, so the text colour around a sign colours it.
 */
import type { ReactNode } from 'react'
import { Cut } from '../cut'
import { House } from '../toys'
import { ClappingHands, PointingHand } from './hands'
import { Strip } from './Strip'
import { boxPath, discPath, SHEET_INK, Stroke } from './shapes'

// Signs say with a picture what a word would; they can be read between 32 and 400 pixels.

const INK = 'currentColor'
/**
 * Spread into a `Cut` that lies on another piece, so that only the lowest one casts a shadow.
 */
const flat = { hasShadow: false }

export type Arrow = 'up' | 'down' | 'same' | 'bigUp' | 'bigDown'
export type Contour = 'up' | 'down' | 'arch' | 'valley' | 'wave'
export type StampMark = 'question' | 'comma' | 'stop'
export type LabelShape = 'circle' | 'triangle' | 'square' | 'diamond' | 'star'
export type Strength = 1 | 2 | 3

/** A hidden sound. */
function Wave() {
  // Each bar is centred on y 0, and `i - 2` puts the middle one of the five at x 0. The second, 44
  // high, stands at x -19 from y -22 to 22.
  const bars = [16, 44, 70, 34, 54].map((high, i) => `M${(i - 2) * 19} ${-high / 2}V${high / 2}`)
  return <Strip d={bars.join('')} width={9} />
}

function Home() {
  return (
    <g transform="translate(0 30) scale(1.42)">
      <House />
    </g>
  )
}

function Away() {
  // The post is painted first, so the board covers its upper end.
  return (
    <>
      <Cut d="M-4 40V-10H4V40Z" height={4} />
      <Cut d="M-36 -38H16L38 -18L16 2H-36Z" paint="var(--g-sky)" {...flat} />
      <Stroke d="M-22 -18H12M1 -29L12 -18L1 -7" width={8} />
    </>
  )
}

/**
 * `y` is the tip. With `up` 1 the wings end 19 units below it, with -1 19 units above, which turns
 * the head over.
 */
const arrowHead = (y: number, up: number) => `M-20 ${y + 19 * up}L0 ${y}L20 ${y + 19 * up}`

/** How far a tune moves. */
function ArrowSign({ value }: { value: Arrow }) {
  if (value === 'same') return <Strip d="M-27 -13H27M-27 13H27" width={11} />
  // Multiplies every y, since y grows downwards in SVG: the shaft of 'up' runs from 22 to -20,
  // that of 'down' from -22 to 20.
  const up = value === 'up' || value === 'bigUp' ? 1 : -1
  const isBig = value === 'bigUp' || value === 'bigDown'
  // A big arrow is longer and has two heads, so it differs from a small one by shape as well as
  // size: 'bigUp' has its tips at y -40 and -14.
  const d = isBig
    ? `M0 ${40 * up}V${-40 * up}${arrowHead(-40 * up, up)}${arrowHead(-14 * up, up)}`
    : `M0 ${22 * up}V${-20 * up}${arrowHead(-20 * up, up)}`
  return <Strip d={d} width={isBig ? 10 : 11} />
}

interface Line {
  d: string
  /**
   * `from` and `to` repeat the ends of `d`, because the posts and the bead need them as numbers.
   * Change them together with the path, or the wire leaves its posts.
   */
  from: [x: number, y: number]
  to: [x: number, y: number]
}

const contours: Record<Contour, Line> = {
  up: { d: 'M-35 22C-10 20 10 -4 35 -28', from: [-35, 22], to: [35, -28] },
  down: { d: 'M-35 -28C-10 -4 10 20 35 22', from: [-35, -28], to: [35, 22] },
  arch: { d: 'M-36 22C-22 -44 22 -44 36 22', from: [-36, 22], to: [36, 22] },
  valley: { d: 'M-36 -26C-22 38 22 38 36 -26', from: [-36, -26], to: [36, -26] },
  wave: { d: 'M-38 14C-28 -34 -14 -34 -2 -4S26 26 38 -24', from: [-38, 14], to: [38, -24] },
}

/** A bent wire on its foot, with a bead where the tune begins. */
function ContourSign({ value }: { value: Contour }) {
  const { d, from, to } = contours[value]
  // A post 3 units wide, centred under an end of the wire. It goes down to y 38, the top of the
  // foot, whatever height it starts at.
  const post = ([x, y]: [number, number]) => `M${x - 1.5} ${y}h3V38h-3Z`
  return (
    <>
      <Cut d={post(from) + post(to)} height={0} rim={2} {...flat} />
      <Cut d={boxPath(-44, 38, 88, 7, 3)} height={4} rim={3} {...flat} />
      <Strip d={d} width={8} height={4} rim={2.5} />
      <Cut d={discPath(...from, 10)} paint="var(--g-sky)" height={3} rim={3} {...flat} />
    </>
  )
}

/**
 * The dot of the question mark is a line of 0.1 units: its round ends make it a disc as wide as
 * the stroke, 8.5.
 */
const stampMarks: Record<StampMark, ReactNode> = {
  question: <Stroke d="M-11 -9C-11 -24 11 -24 11 -9C11 1 0 0 0 9M0 22V22.1" width={8.5} />,
  comma: (
    <path
      d="M0 -9A10 10 0 0 1 10 2C10 12 3 19 -7 21C-2 17 1 14 1 11A10 10 0 0 1 0 -9Z"
      fill={SHEET_INK}
    />
  ),
  stop: <circle cy={11} r={10} fill={SHEET_INK} />,
}

/** A punctuation mark on a stamp with its handle. */
function StampSign({ value }: { value: StampMark }) {
  // The handle comes first, so the plate covers its lower end.
  return (
    <>
      <Cut d="M-7 -18C-7 -26 -14 -28 -14 -36A14 11 0 0 1 14 -36C14 -28 7 -26 7 -18Z" height={4} />
      <Cut d={boxPath(-32, -16, 64, 56, 8)} paint="var(--g-sheet)" height={6} rim={5} {...flat} />
      <g transform="translate(0 10) scale(1.05)">{stampMarks[value]}</g>
    </>
  )
}

/** Steps that are not reached are pale. */
function Steps({ value, stepOf }: { value: Strength; stepOf: (index: number) => ReactNode }) {
  // With `value` 2, steps 0 and 1 are opaque and step 2 is pale. All three are always drawn, so
  // the sign keeps its width and shows how far the scale goes.
  return [0, 1, 2].map((index) => (
    <g key={index} opacity={index < value ? 1 : 0.22}>
      {stepOf(index)}
    </g>
  ))
}

function SpeedSign({ value }: { value: Strength }) {
  // Chevrons 26 units apart: the first spans x -35 to -17, the last 17 to 35, so the row is
  // centred.
  const step = (i: number) => (
    <Strip d={`M${i * 26 - 35} -20L${i * 26 - 17} 0L${i * 26 - 35} 20`} width={9} height={4} />
  )
  return <Steps value={value} stepOf={step} />
}

function LoudnessSign({ value }: { value: Strength }) {
  // The bars share their foot at y 30 and their tops rise by 21 each: 12, -9 and -30, so they are
  // 18, 39 and 60 high.
  const step = (i: number) => (
    <Strip d={`M${i * 27 - 27} 30V${12 - i * 21}`} width={13} height={4} />
  )
  return <Steps value={value} stepOf={step} />
}

/**
 * Centre x, centre y and radius of each toe, from the big one outwards. The x is also the React
 * key, so no two may be equal.
 */
const TOES = [
  [13, -29, 8],
  [-1, -28, 5.6],
  [-11.5, -23.5, 5],
  [-20, -16, 4.4],
] as const

function FootSign({ value }: { value: 'left' | 'right' }) {
  // The outline is a left foot, with its big toe on the right; the right foot is its mirror image.
  return (
    <g transform={value === 'left' ? undefined : 'scale(-1 1)'}>
      <Cut
        d="M-4 -14C12 -16 20 -4 17 10C15 20 18 26 14 36C10 45 -8 45 -11 35C-14 24 -22 12 -21 0C-20 -9 -13 -13 -4 -14Z"
        paint={INK}
        height={4}
        {...flat}
      />
      {TOES.map(([x, y, radius]) => (
        <Cut key={x} d={discPath(x, y, radius)} paint={INK} height={3} rim={3} {...flat} />
      ))}
    </g>
  )
}

/** A long sound, a short one, or a rest. */
function BlockSign({ value }: { value: 'long' | 'short' | 'rest' }) {
  if (value === 'rest')
    return (
      <rect
        x={-19}
        y={-19}
        width={38}
        height={38}
        rx={10}
        fill="none"
        stroke={INK}
        strokeWidth={4}
        strokeDasharray="7 6"
        opacity={0.6}
      />
    )
  // Half the width: a long block is 80 wide, a short one 36, which is as much as its height.
  const half = value === 'long' ? 40 : 18
  return <Cut d={boxPath(-half, -18, half * 2, 36, 8)} paint={INK} height={6} rim={5} />
}

function NoteSign() {
  return (
    <Cut
      d="M4 -40C8 -22 30 -22 28 2C24 -8 16 -12 10 -12V20A17 14 0 1 1 -2 8V-40Z"
      paint="var(--g-wall)"
      rim={5}
    />
  )
}

const labelShapes: Record<LabelShape, string> = {
  circle: discPath(0, 0, 32),
  triangle: 'M0 -33L36 29H-36Z',
  square: boxPath(-30, -30, 60, 60, 6),
  diamond: 'M0 -40L37 0L0 40L-37 0Z',
  star: 'M0 -38L11 -13L38 -11L17 7L24 34L0 19L-24 34L-17 7L-38 -11L-11 -13Z',
}

/** A name for something that has no other. */
function LabelSign({ value, paint = INK }: { value: LabelShape; paint?: string }) {
  return <Cut d={labelShapes[value]} paint={paint} height={6} rim={5} />
}

function HoldSign() {
  // The plank is painted first and the finger presses on it: the tip at y 29.5 is scaled by .9 and
  // moved by 6 to about 32.6, a little below the plank's top at 28.
  return (
    <>
      <Cut d={boxPath(-42, 28, 84, 14, 5)} paint={INK} rim={4} />
      <g transform="translate(-3 6) scale(.9)">
        <PointingHand />
      </g>
    </>
  )
}

/** A face of a die: pips, or any drawing within 26 units round its middle. */
export function DieFace({ pips, children }: { pips?: number; children?: ReactNode }) {
  // The face runs from y -37 to 33, so its middle lies at -2; that is why both the pips and the
  // children move up by 2. A number without an entry in `pipsOf`, such as 7, gives a blank face.
  return (
    <>
      <Cut d={boxPath(-35, -37, 70, 70, 13)} paint="var(--g-sheet)" height={8} rim={5} />
      {pips !== undefined &&
        pipsOf[pips]?.map(([x, y]) => (
          <circle key={`${x} ${y}`} cx={x * 17} cy={y * 17 - 2} r={7.5} fill={SHEET_INK} />
        ))}
      <g transform="translate(0 -2)">{children}</g>
    </>
  )
}

/**
 * The order matters: the first two are opposite corners, which `pipsOf` slices off as the diagonal
 * for two and three.
 */
const CORNERS = [
  [-1, -1],
  [1, 1],
  [1, -1],
  [-1, 1],
]
/**
 * Places in units of 17: [1, 1] lands at x 17, y 15. Six adds the middles of the left and right
 * columns to the corners.
 */
const pipsOf: Record<number, number[][]> = {
  1: [[0, 0]],
  2: CORNERS.slice(0, 2),
  3: [...CORNERS.slice(0, 2), [0, 0]],
  4: CORNERS,
  5: [...CORNERS, [0, 0]],
  6: [...CORNERS, [-1, 0], [1, 0]],
}

/**
 * The only list of signs: an entry added here becomes a valid `name`, with its drawing's
 * properties checked, without a change to the types below.
 */
const signs = {
  wave: Wave,
  home: Home,
  away: Away,
  arrow: ArrowSign,
  contour: ContourSign,
  stamp: StampSign,
  speed: SpeedSign,
  loudness: LoudnessSign,
  foot: FootSign,
  block: BlockSign,
  note: NoteSign,
  label: LabelSign,
  clap: ClappingHands,
  hold: HoldSign,
  die: DieFace,
}

type Signs = typeof signs
/** The properties of a drawing. One that has none gives `unknown`, which would allow any. */
type PropsOf<Drawing> = Drawing extends (props: infer Props) => ReactNode
  ? unknown extends Props
    ? object
    : Props
  : never
type SignProps = {
  /**
   * Makes one object type for each name and then joins them into a union, so 'arrow' goes with an
   * `Arrow` and 'foot' with 'left' or 'right', but never the other way round.
   */
  [Name in keyof Signs]: { name: Name } & PropsOf<Signs[Name]>
}[keyof Signs]

/** A sign of the games: `<Sign name="arrow" value="bigUp" />`. */
export function Sign({ name, ...value }: SignProps) {
  // Each name takes the values of its own drawing; types can't follow that.
  const Drawing = signs[name] as (props: object) => ReactNode
  // Hidden from screen readers, so a button that shows only a sign needs a label of its own.
  return (
    <svg className="g-sign" viewBox="-50 -50 100 100" aria-hidden="true">
      <Drawing {...value} />
    </svg>
  )
}
