/*
 * Draws two kinds of picture, each with its own SVG: a small theatre and the toy of a drum sound.
 * `Curtain` layers its pieces from back to front, and whether it has children decides between an
 * open stage and two peeping eyes. `DrumPicture` looks its drawing up by `kind`.
 */
import type { ReactNode } from 'react'
import { BIRCH, Cut } from '../cut'
import { ClappingHands } from './hands'
import { Strip } from './Strip'
import { boxPath, discPath, Stroke } from './shapes'

const flat = { hasShadow: false }

/**
 * The curve bends to one side and then to the other; a negative `sway` gives its mirror image.
 */
function Fold({ x, sway }: { x: number; sway: number }) {
  return (
    <path
      d={`M${x} 30C${x + sway} 80 ${x - sway} 130 ${x + sway * 1.5} 174`}
      fill="none"
      stroke="#03051a"
      strokeOpacity={0.22}
      strokeWidth={5}
      strokeLinecap="round"
    />
  )
}

function Cloth({ side, isOpen }: { side: -1 | 1; isOpen: boolean }) {
  // Measures from the middle of the stage, x 160, so one outline serves both halves: distance 138
  // is x 22 on the left and x 298 on the right.
  const x = (distance: number) => 160 + side * distance
  // Open, the cloth is drawn in to its narrowest at y 128, where the tie crosses it. Closed, its
  // inner edge draws back to distance 25 at y 98, which leaves a gap 50 units wide for the eyes.
  const d = isOpen
    ? `M${x(138)} 28H${x(52)}C${x(58)} 84 ${x(84)} 118 ${x(112)} 128C${x(106)} 146 ${x(102)} 160 ${x(100)} 176H${x(138)}Z`
    : `M${x(138)} 28H${x(3)}C${x(3)} 60 ${x(25)} 66 ${x(25)} 98S${x(8)} 146 ${x(4)} 176H${x(138)}Z`
  return (
    <>
      <Cut d={d} paint="var(--g-curtain)" height={0} rim={2} {...flat} />
      {isOpen ? (
        <Strip
          d={`M${x(134)} 124L${x(110)} 129`}
          width={4}
          paint="var(--g-window)"
          height={1}
          rim={1}
        />
      ) : (
        [112, 86, 60, 38].map((distance, i) => (
          <Fold key={distance} x={x(distance)} sway={side * (i % 2 ? 3 : -3)} />
        ))
      )}
    </>
  )
}

/**
 * The height, y 98, is where the closed curtains gape widest. With centres at 149 and 171, the
 * eyes span 139.5 to 180.5, inside the gap from 135 to 185.
 */
function PeepingEye({ x }: { x: number }) {
  return (
    <>
      <circle cx={x} cy={98} r={9.5} fill="#ffffff" />
      <circle cx={x + 1.5} cy={99} r={6} fill="#1b1640" />
      <circle cx={x - 0.5} cy={96.5} r={2.2} fill="#ffffff" />
    </>
  )
}

interface CurtainProps {
  /** What stands on the stage once the curtain is open; its floor is y 0. */
  children?: ReactNode
}

/** A little theatre. While it is closed, somebody looks out between its curtains. */
export function Curtain({ children }: CurtainProps) {
  // Only `undefined` means closed. A child of `null` opens the curtain on an empty stage.
  const isOpen = children !== undefined
  // Order is depth here: stage, actor or eyes, cloths, posts, then the valance over their upper
  // ends. The valance's six scallops of 52 units lead from x 316 back to its start at x 4, so a
  // change of one number needs the others changed too.
  return (
    <svg className="g-picture" viewBox="-4 0 328 206" aria-hidden="true">
      <Cut d="M-2 178H322V192H-2Z" height={8} />
      <path d="M22 24H298V178H22Z" fill="var(--g-stage)" />
      {isOpen ? (
        <g transform="translate(160 174)">{children}</g>
      ) : (
        <>
          <PeepingEye x={149} />
          <PeepingEye x={171} />
        </>
      )}
      <Cloth side={-1} isOpen={isOpen} />
      <Cloth side={1} isOpen={isOpen} />
      <Cut d="M8 10H24V178H8ZM296 10H312V178H296Z" {...flat} />
      <Cut
        d={`M4 6H316V32${'q-26 26 -52 0'.repeat(6)}Z`}
        paint="var(--g-curtain)"
        rim={5}
        {...flat}
      />
      {[56, 108, 160, 212, 264].map((x) => (
        <circle key={x} cx={x} cy={18} r={5} fill="var(--g-window)" />
      ))}
    </svg>
  )
}

function Drum() {
  // The skin is an ellipse centred on y -18, the straight upper edge of the body, and has to be
  // painted after the body to hide that edge.
  return (
    <>
      <Cut d="M-34 -18V20C-34 40 34 40 34 20V-18Z" paint="var(--g-sky)" height={6} />
      <Stroke d="M-32 -4L-18 30L-6 2L6 34L18 2L30 28" color={BIRCH} width={4} />
      <Cut
        d="M-36 -18A36 14 0 0 1 36 -18A36 14 0 0 1 -36 -18Z"
        paint="var(--g-wall)"
        height={4}
        rim={5}
        {...flat}
      />
      <Strip d="M-4 -22L22 -44" width={4} paint={BIRCH} height={2} rim={1} />
      <Cut d={discPath(-6, -22, 6)} paint="var(--g-honey)" height={2} rim={2} {...flat} />
    </>
  )
}

function Shaker() {
  // The head reaches down to y 8 and the handle begins at y 4, so the head, painted later, covers
  // the joint.
  return (
    <g transform="rotate(24)">
      <Cut d={boxPath(-5, 4, 10, 38, 3)} height={4} />
      <Cut
        d="M0 -44C20 -44 28 -30 26 -16S12 8 0 8S-24 -2 -26 -16S-20 -44 0 -44Z"
        paint="var(--g-leaf)"
        height={6}
        {...flat}
      />
      <Stroke d="M-25 -20Q0 -8 25 -20" color={BIRCH} width={6} />
    </g>
  )
}

/**
 * The keys are also the type of `kind`: a new entry here is at once a kind that callers may pass.
 */
const drums = { kick: Drum, clap: ClappingHands, shaker: Shaker }

/** What a drum sounds like, as a toy. */
export function DrumPicture({ kind }: { kind: keyof typeof drums }) {
  const Drawing = drums[kind]
  return (
    <svg className="g-sign" viewBox="-50 -50 100 100" aria-hidden="true">
      <Drawing />
    </svg>
  )
}
