/*
 * Builds the list of toys that stand for the weeks, each a drawing without props in the coordinate
 * space of the other toys. The list's order carries the meaning: a toy's position is what ties it
 * to its week, so inserting or moving an entry shifts the others. Larger scenes are composed from
 * House, Bird and Stage, which are placed and scaled by groups, so a change to one of those also
 * changes the scenes here. Stage itself is an entry too, and returns in the last one with flags
 * and a star.
 */
import type { ComponentType } from 'react'
import { BIRCH, BIRCH_LINE, Cut, starPath } from '../cut'
import { House, Stage } from './buildings'
import { Bird } from './nature'

/**
 * Dark line colour for the drawn signs: the question mark, the pencil's point, the masks' faces
 * and the letters.
 */
const INK = 'var(--g-sheet-ink)'

/**
 * Drawn with its head near the origin, so callers place it by the head with a translate and set
 * its size with a scale.
 */
function Note({ paint }: { paint: string }) {
  return (
    <Cut
      d="M5 -24V0A8 6.5 0 1 1 1 -5.4V-36C4 -29 15 -27 13 -14C11 -20 8 -22 5 -24Z"
      paint={paint}
      height={3}
      rim={3}
      hasShadow={false}
    />
  )
}

function Wheel({ x }: { x: number }) {
  return (
    <>
      <circle cx={x} cy={-4} r={7} fill={BIRCH_LINE} />
      <circle cx={x} cy={-6} r={7} fill={BIRCH} />
      <circle cx={x} cy={-6} r={2.2} fill={BIRCH_LINE} />
    </>
  )
}

/** The home sound: a house that sings. */
function SingingHouse() {
  return (
    <>
      <g transform="scale(1.36)">
        <House />
      </g>
      <g transform="translate(38 -62) scale(.8)">
        <Note paint="var(--g-honey)" />
      </g>
    </>
  )
}

/** Long, short, and a wagon that is missing: the rest. */
function LongAndShortTrain() {
  // The coupling line is painted first and shows only between the vehicles. Engine and long wagon
  // are 10 apart, but from 20 to 48 there are 28 units of bare coupling, which is the missing
  // wagon. The long wagon is 46 wide and the short one 16.
  return (
    <>
      <path d="M-36 -10H62" stroke={BIRCH_LINE} strokeWidth={4} strokeLinecap="round" />
      <Cut d="M-66 -12V-30H-52V-46H-36V-12Z" paint="var(--g-leaf)" />
      <path d="M-63 -34V-42" stroke={BIRCH} strokeWidth={7} strokeLinecap="round" />
      <path d="M-48 -41h8v9h-8z" fill="var(--g-window)" />
      <Cut d="M-26 -12V-30H20V-12Z" paint="var(--g-sky)" />
      <Cut d="M48 -12V-30H64V-12Z" paint="var(--g-window)" />
      {[-58, -43, -17, 11, 56].map((x) => (
        <Wheel key={x} x={x} />
      ))}
    </>
  )
}

/**
 * A smaller y hangs higher. The x values also serve as React keys, so they must differ.
 */
const balloons = [
  { x: -46, y: -38, paint: 'var(--g-sky)' },
  { x: -16, y: -62, paint: 'var(--g-window)' },
  { x: 16, y: -76, paint: 'var(--g-leaf)' },
  { x: 46, y: -48, paint: 'var(--g-sky)' },
]

/** Up and down: balloons at the heights of a tune. */
function Balloons() {
  // Strings start at the balloon's own origin and come before it, so its lower 14 units cover
  // their upper end. The highest balloon, at y -76, reaches 20 further up to -96, just under the
  // top of ToyPiece's view box at -100.
  return (
    <>
      <Cut d="M-60 0V-7H60V0Z" height={4} />
      {balloons.map(({ x, y, paint }) => (
        <g key={x}>
          <path d={`M${x} ${y}V-8`} stroke={BIRCH_LINE} strokeWidth={2} />
          <g transform={`translate(${x} ${y})`}>
            <Cut
              d="M0 14C-9 6 -13 0 -13 -7A13 13 0 0 1 13 -7C13 0 9 6 0 14Z"
              paint={paint}
              height={4}
            />
          </g>
        </g>
      ))}
    </>
  )
}

/** Question and answer: two birds in talk. The answer comes home. */
function TalkingBirds() {
  return (
    <>
      <Cut d="M-64 0V-6H64V0Z" height={4} />
      <g transform="translate(-34 -8)">
        <Bird />
      </g>
      <g transform="translate(34 -8) scale(-1 1)">
        <Bird />
      </g>
      <Cut d="M-60 -84H-18V-52H-28L-32 -43L-40 -52H-60Z" paint="var(--g-sky)" height={3} />
      <Cut d="M60 -84H18V-52H28L32 -43L40 -52H60Z" paint="var(--g-window)" height={3} />
      <g fill="none" stroke={INK} strokeWidth={4} strokeLinecap="round">
        <path d="M-44 -74a5.4 5.4 0 1 1 7.6 5q-2.6 1.4 -2.6 4M-39 -59.5v.1" />
      </g>
      <g transform="translate(39 -57) scale(.44)">
        <House />
      </g>
    </>
  )
}

/**
 * The degree picks the stone colour and is the React key. The new colours 2 and 4 get radius 10
 * against 6 for the others.
 */
const blobs = [
  { degree: 1, x: -40, y: -32, radius: 6 },
  { degree: 2, x: -31, y: -54, radius: 10 },
  { degree: 3, x: -8, y: -67, radius: 6 },
  { degree: 4, x: 45, y: -44, radius: 10 },
  { degree: 5, x: 38, y: -24, radius: 6 },
]

/** New colours: 2 and 4 join the paints. */
function PaintBox() {
  return (
    <>
      <Cut
        d="M0 -80C34 -80 56 -62 56 -38C56 -18 40 -12 26 -16C14 -20 8 -12 10 -4Q12 0 0 0C-34 0 -56 -16 -56 -40S-34 -80 0 -80Z"
        paint="var(--g-wall)"
        height={6}
      />
      {blobs.map(({ degree, x, y, radius }) => (
        <circle key={degree} cx={x} cy={y} r={radius} fill={`var(--g-stone-${degree})`} />
      ))}
      <Cut d="M-18 -24L26 -96L32 -92L-12 -20Z" height={3} rim={2} />
      <path d="M-19 -25L-11 -19Q-18 -8 -28 -8Q-24 -16 -19 -25Z" fill="var(--g-stone-2)" />
    </>
  )
}

/** Hear it, write it: a horn and a pencil. */
function HornAndPencil() {
  // The pencil is built in layers: the whole body, the wooden tip over it, then the ink point. At
  // y -76 the tip is 3.6 wide on either side of x 34, so the point runs from 30.4 to 37.6 and
  // meets the slanted edges. The horn's mouth is rotated about its own centre, which the transform
  // repeats from cx and cy.
  return (
    <>
      <Cut d="M-62 0V-22H-10V0Z" paint="var(--g-sky)" />
      <path
        d="M-20 -24V-40Q-20 -48 -32 -50"
        fill="none"
        stroke={BIRCH_LINE}
        strokeWidth={7}
        strokeLinejoin="round"
      />
      <Cut
        d="M-26 -45L-30 -56Q-46 -60 -56 -84Q-40 -92 -18 -86Q-2 -80 2 -66Q-14 -58 -26 -45Z"
        paint="var(--g-window)"
        height={4}
      />
      <ellipse
        cx={-28}
        cy={-75}
        rx={24}
        ry={6}
        transform="rotate(17 -28 -75)"
        fill="var(--g-wall)"
      />
      <Cut d="M24 0V-62L34 -84L44 -62V0Z" paint="var(--g-leaf)" />
      <path d="M24 -62L34 -84L44 -62Z" fill={BIRCH} />
      <path d="M30.4 -76L34 -84L37.6 -76Z" fill={INK} />
      <path d="M24 -12H44V-4H24Z" fill="var(--g-wall)" />
    </>
  )
}

/** Limping steps: a small boot and a big one. */
function UnevenBoots() {
  // The cuffs repeat the upper corners of their boots, so they have to move along when a boot
  // changes height: 42 for the small one, 74 for the big one.
  return (
    <>
      <Cut d="M-56 0V-42H-34V-20Q-12 -20 -10 0Z" paint="var(--g-sky)" />
      <path d="M-56 -42H-34V-34H-56Z" fill="var(--g-wall)" />
      <Cut d="M4 0V-74H32V-30Q60 -30 62 0Z" paint="var(--g-leaf)" />
      <path d="M4 -74H32V-64H4Z" fill="var(--g-wall)" />
    </>
  )
}

const rungs = [-8, -16, -24, -32, -40]

/** The upper home: the same house, high up in a tree. */
function TreeHouse() {
  // The house comes after the crown to stand in front of it, with its foot at -44 over the trunk's
  // top. Scaled by 1.04, its roof ends at -96, so there is little room left above. The rungs
  // override the group's colour and width but inherit its round caps.
  return (
    <>
      <Cut d="M-7 0V-46H7V0Z" />
      <Cut
        d="M-50 -46C-62 -52 -56 -74 -38 -74C-34 -92 34 -92 38 -74C56 -74 62 -52 50 -46Z"
        paint="var(--g-leaf)"
      />
      <g transform="translate(0 -44) scale(1.04)">
        <House />
      </g>
      <g stroke={BIRCH} strokeWidth={4} strokeLinecap="round">
        <path d="M22 0V-42M38 0V-42" />
        {rungs.map((y) => (
          <path key={y} d={`M22 ${y}H38`} stroke={BIRCH_LINE} strokeWidth={3} />
        ))}
      </g>
    </>
  )
}

/**
 * Each top is 16 higher than the one before, so the flower climbs in equal steps.
 */
const steps = [
  { x: -40, top: -8 },
  { x: 0, top: -24 },
  { x: 40, top: -40 },
]

/** The motif: the same small flower again, each time a step higher. */
function Motif() {
  // Columns are 36 wide at a distance of 40, which leaves 4 between them. The flower is placed
  // relative to the column's top, so it follows a changed step by itself.
  return (
    <>
      {steps.map(({ x, top }) => (
        <g key={x}>
          <Cut d={`M${x - 18} 0V${top}H${x + 18}V0Z`} paint="var(--g-wall)" />
          <g transform={`translate(${x} ${top - 4})`}>
            <path d="M0 0V-20" stroke="var(--g-leaf)" strokeWidth={5} />
            <Cut
              d="M-12 -42L-5 -34L0 -44L5 -34L12 -42V-30A12 12 0 0 1 -12 -30Z"
              paint="var(--g-sky)"
              height={3}
              hasShadow={false}
            />
          </g>
        </g>
      ))}
    </>
  )
}

/**
 * Drawn around the origin, so that the rotation tilts a mask about its own middle.
 */
const maskPath = 'M-25 -30Q0 -38 25 -30V-4C25 16 12 26 0 30C-12 26 -25 16 -25 -4Z'

/** Bright and sad: two masks. */
function Masks() {
  // Since y grows downwards, a mouth whose control point has the smaller y, 4 against 14, bends
  // into a frown, and one with 16 against 5 into a smile.
  return (
    <>
      <g transform="translate(29 -42) rotate(7)">
        <Cut d={maskPath} paint="var(--g-sky)" />
        <g fill="none" stroke={INK} strokeWidth={4} strokeLinecap="round">
          <path d="M-15 -10Q-10 -4 -5 -10M5 -10Q10 -4 15 -10M-9 14Q0 4 9 14" />
        </g>
      </g>
      <g transform="translate(-29 -50) rotate(-7)">
        <Cut d={maskPath} paint="var(--g-window)" />
        <g fill="none" stroke={INK} strokeWidth={4} strokeLinecap="round">
          <path d="M-15 -8Q-10 -15 -5 -8M5 -8Q10 -15 15 -8M-10 5Q0 16 10 5" />
        </g>
      </g>
    </>
  )
}

/**
 * The bell hangs upwards from its rim at y 0 to -30. At scale 1 and 1.8 that gives heights of 30
 * and 54, and the two offsets bring both tops to -68.
 */
const bellPath = 'M-16 0Q-12 -6 -12 -18A12 12 0 0 1 12 -18Q12 -6 16 0Z'

/** Two voices together: a small bell and a deep one on the same beam. */
function TwoBells() {
  return (
    <>
      <Cut d="M-58 0V-84H-50V0ZM50 0V-84H58V0Z" />
      <Cut d="M-64 -82V-92H64V-82Z" height={4} hasShadow={false} />
      <path d="M-28 -82V-64M20 -82V-70" stroke={BIRCH_LINE} strokeWidth={3} />
      <g transform="translate(-28 -38)">
        <circle cy={4} r={4} fill={BIRCH_LINE} />
        <Cut d={bellPath} paint="var(--g-window)" height={4} hasShadow={false} />
      </g>
      <g transform="translate(20 -14) scale(1.8)">
        <circle cy={3.4} r={4} fill={BIRCH_LINE} />
        <Cut d={bellPath} paint="var(--g-sky)" height={3} rim={2.4} hasShadow={false} />
      </g>
    </>
  )
}

/** The sound detective: a magnifying glass over a tune. */
function Magnifier() {
  // The handle is painted before the ring, which covers its upper end. The lens has radius 25
  // inside a ring of 32, leaving 7 of wood around it. The highlight is white at about 70 percent
  // opacity, from the last two hex digits.
  return (
    <>
      <Cut d="M16 -34L52 -4L44 4L8 -24Z" />
      <Cut d="M-12 -88A32 32 0 1 1 -12 -24A32 32 0 1 1 -12 -88Z" height={6} />
      <circle cx={-12} cy={-56} r={25} fill="var(--g-sky)" />
      <path
        d="M-28 -62Q-24 -74 -12 -76"
        fill="none"
        stroke="#ffffffb3"
        strokeWidth={4}
        strokeLinecap="round"
      />
      <g transform="translate(-14 -42) scale(.9)">
        <Note paint="var(--g-window)" />
      </g>
    </>
  )
}

const letterA = 'M-8 10L0 -10L8 10M-5 3H5'
/**
 * The path runs back to the spine at the middle bar, then out to x 2 instead of 1, which makes the
 * lower bowl slightly wider than the upper.
 */
const letterB = 'M-6 10V-10H1A5 5 0 0 1 1 0H-6H2A5 5 0 0 1 2 10Z'
/**
 * The letter A occurs twice, so x and not the letter serves as the React key.
 */
const letterBlocks = [
  { x: -39, letter: letterA, paint: 'var(--g-sky)' },
  { x: 0, letter: letterB, paint: 'var(--g-window)' },
  { x: 39, letter: letterA, paint: 'var(--g-sky)' },
]

/** A, B and A again. */
function LetterBlocks() {
  // The outer blocks end at 39 + 17 = 56, which the scale turns into 67.2, still inside the 70
  // that ToyPiece shows on either side.
  return (
    <g transform="translate(0 -24) scale(1.2)">
      {letterBlocks.map(({ x, letter, paint }) => (
        <g key={x} transform={`translate(${x} 0)`}>
          <Cut d="M-17 -17H17V17H-17Z" paint={paint} height={6} />
          <path
            d={letter}
            fill="none"
            stroke={INK}
            strokeWidth={4.4}
            strokeLinejoin="round"
            strokeLinecap="round"
          />
        </g>
      ))}
    </g>
  )
}

/**
 * The rails are 12 apart, and the heads depend on them: -24 lies midway between two rails, while
 * -42 and -54 lie on one. Change the spacing and the heads have to be recomputed.
 */
const rails = [-18, -30, -42, -54, -66]
const heads = [
  { x: -28, y: -24 },
  { x: 0, y: -42 },
  { x: 28, y: -54 },
]

/** Reading the staff: a fence of five rails with notes on it. */
function StaffFence() {
  return (
    <>
      <Cut d="M-62 0V-76H-52V0ZM52 0V-76H62V0Z" />
      <g strokeWidth={4} strokeLinecap="round">
        {rails.map((y) => (
          <g key={y}>
            <path d={`M-56 ${y + 2}H56`} stroke={BIRCH_LINE} />
            <path d={`M-56 ${y}H56`} stroke={BIRCH} />
          </g>
        ))}
      </g>
      {heads.map(({ x, y }) => (
        <g key={x} transform={`translate(${x} ${y})`}>
          <Cut
            d="M9.6 -2V-30H6V-6A9 7 0 1 0 9.6 -2Z"
            paint="var(--g-window)"
            height={3}
            rim={3}
            hasShadow={false}
          />
        </g>
      ))}
    </>
  )
}

/** The big concert: the theatre under a star. */
function BigStage() {
  // One flag is drawn for the right side and mirrored by scale(-1 1) for the left. Both come
  // before the stage, which hides the feet of their poles, and the star comes last to lie over the
  // top of the curtain.
  return (
    <>
      {[-1, 1].map((side) => (
        <g key={side} transform={`scale(${side} 1)`}>
          <Cut d="M44 -70V-98H47V-70Z" height={2} rim={2} hasShadow={false} />
          <Cut
            d="M48 -98L66 -92L48 -86Z"
            paint="var(--g-sky)"
            height={2}
            rim={2}
            hasShadow={false}
          />
        </g>
      ))}
      <Stage />
      <g transform="translate(0 -70)">
        <Cut d={starPath(17)} paint="var(--g-honey)" height={4} hasShadow={false} />
      </g>
    </>
  )
}

/** One toy for each week; it tells the week's title. */
export const weekToys: readonly ComponentType[] = [
  SingingHouse,
  LongAndShortTrain,
  Balloons,
  TalkingBirds,
  PaintBox,
  HornAndPencil,
  UnevenBoots,
  Stage,
  TreeHouse,
  Motif,
  Masks,
  TwoBells,
  Magnifier,
  LetterBlocks,
  StaffFence,
  BigStage,
]
