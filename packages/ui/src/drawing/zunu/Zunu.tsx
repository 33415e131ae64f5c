/*
 * Draws the whole toy as one SVG group from a pose and a mood. Zunu shares one gradient among the
 * pieces and turns the group by the body's angle; the arms, standing legs and head then turn
 * inside it about their own joints. Angles add up on the way down, because a tile needs its total
 * turn to keep its thickness pointing straight down in the picture. SVG has no depth, so the order
 * of the elements decides what covers what, and the pose can change that order for an arm and for
 * the legs.
 */
import { type ReactNode, useId } from 'react'
import { BIRCH, BIRCH_LINE, BIRCH_SIDE, round } from '../cut'
import { faces } from './faces'
import { Bead, type Light, pebble, Tile, type TileName, tiles } from './pieces'
import type { Mood, Pose } from './poses'

const FACE_PLATE = '#fdeed5'
const CHEEK = '#ee7f62'
const CORD = '#8a6a45'

/**
 * Pivots in the coordinates of the unturned figure. Left and right mirror each other about x 100,
 * so each pair of x values adds up to 200, as 61 and 139 do. Belly and chest have no pivot since
 * they turn only with the whole body.
 */
const joints = {
  legL: '78 160',
  legR: '122 160',
  armL: '61 84',
  armR: '139 84',
  foreL: '38 107',
  foreR: '162 107',
  head: '100 71',
} satisfies Partial<Record<TileName, string>>

interface JointProps {
  at: keyof typeof joints
  turn: number
  children: ReactNode
}

/**
 * A joint within a joint keeps its unturned pivot: the outer rotation carries the inner one along,
 * so the elbow follows the shoulder without any extra sums.
 */
function Joint({ at, turn, children }: JointProps) {
  return <g transform={`rotate(${turn} ${joints[at]})`}>{children}</g>
}

function Cord({ d }: { d: string }) {
  return <path d={d} fill="none" stroke={CORD} strokeWidth={3} strokeLinecap="round" />
}

interface LimbProps {
  /**
   * L is the picture's left, below x 100.
   */
  side: 'L' | 'R'
  pose: Pose
  light: Light
}

function Arm({ side, pose, light }: LimbProps) {
  const isLeft = side === 'L'
  const upper = pose[`arm${side}`] ?? 0
  const lower = pose[`fore${side}`] ?? 0
  // The nested groups already turn the tile, so this sum only tells it which way is down. With
  // body 5, armL 22 and foreL -14, the upper tile gets 27 and the lower one 13; Tile adds its own
  // hanging angle.
  const turn = (pose.body ?? 0) + upper
  return (
    <Joint at={`arm${side}`} turn={upper}>
      <Cord d={isLeft ? 'M66 82L40 106' : 'M134 82L160 106'} />
      <Tile name={`arm${side}`} light={light} turn={turn} />
      <Joint at={`fore${side}`} turn={lower}>
        <Cord d={isLeft ? 'M40 104L19 137' : 'M160 104L181 137'} />
        <Bead x={isLeft ? 15.5 : 184.5} y={141.5} radius={8.8} light={light} turn={turn + lower} />
        <Tile name={`fore${side}`} light={light} turn={turn + lower} />
      </Joint>
    </Joint>
  )
}

function Leg({ side, pose, light }: LimbProps) {
  const turn = pose[`leg${side}`] ?? 0
  // Applied outside the joint, so the foot rises along the body's axis, whatever the leg's own
  // turn.
  const lift = pose[`step${side}`] ?? 0
  const shoe = pebble({ x: side === 'L' ? 50 : 106, y: 190, width: 44, height: 22 }, 0.7)
  return (
    <g transform={`translate(0 ${-lift})`}>
      <Joint at={`leg${side}`} turn={turn}>
        <path d={shoe} fill={BIRCH_LINE} />
        <path d={shoe} transform="translate(0 -2.4)" fill={BIRCH} />
        <Tile
          name={`leg${side}`}
          light={light}
          turn={(pose.body ?? 0) + turn}
          below={pebble(tiles.belly)}
        />
      </Joint>
    </g>
  )
}

/** A leg of one who sits, seen from the front: its round end. */
function SittingLeg({ side, light }: LimbProps) {
  // The rims below override cy after the spread; put before it, their values would lose and all
  // the discs would lie at 166.
  const disc = { cx: side === 'L' ? 62 : 138, cy: 166 }
  return (
    <>
      <circle {...disc} cy={172} r={20} fill={BIRCH_LINE} />
      <circle {...disc} cy={170.6} r={20} fill={BIRCH_SIDE} />
      <circle {...disc} r={20} fill={BIRCH} />
      <circle {...disc} r={16} fill={`var(--g-stone-${tiles[`leg${side}`].degree})`} />
      <circle {...disc} r={16} fill={light.fill} />
    </>
  )
}

/** The sign of the home on his chest. */
function HomeSign() {
  return (
    <>
      <path
        d="M100 86.5L111 96.4Q112.4 98 110.4 98H109V106.4Q109 108 107.4 108H92.6Q91 108 91 106.4V98H89.6Q87.6 98 89 96.4Z"
        fill={BIRCH}
      />
      <path d="M97 108V103.5a3 3 0 0 1 6 0V108Z" fill="var(--g-stone-1)" />
    </>
  )
}

function Head({ pose, face, light }: { pose: Pose; face: Mood; light: Light }) {
  const turn = pose.head ?? 0
  // The plate moves by 0.6 of this and the features by a further 0.5, which gives the face depth.
  // A look of 5 shifts the plate by 3 and the eyes by 5.5, before rounding.
  const look = pose.look ?? 0
  const beadTurn = turn - 5
  return (
    <Joint at="head" turn={turn}>
      <g transform="translate(100 71) scale(1.12) translate(-100 -71)">
        <g transform="rotate(-5 100 41)">
          <Bead x={67} y={45} radius={8.5} light={light} turn={beadTurn} />
          <Bead x={133} y={45} radius={8.5} light={light} turn={beadTurn} />
          <Bead x={100} y={9.5} radius={6.6} light={light} turn={beadTurn} />
        </g>
        <Tile name="head" light={light} turn={(pose.body ?? 0) + turn} />
        <g transform={`rotate(-5 100 41) translate(${round(look * 0.6)} 0)`}>
          <path d={pebble({ x: 74.5, y: 26.5, width: 51, height: 37.5 })} fill={FACE_PLATE} />
          <g transform={`translate(${round(look * 0.5)} 0)`}>
            <g fill={CHEEK} opacity={0.5}>
              <ellipse cx={79.6} cy={51.8} rx={4.4} ry={3.2} />
              <ellipse cx={120.4} cy={51.8} rx={4.4} ry={3.2} />
            </g>
            {faces[face]}
          </g>
        </g>
      </g>
    </Joint>
  )
}

/** The frame of his pictures: 850 to 900, his feet at the bottom centre. */
export const ZUNU_FRAME = '-5 -8.35 210 222.35'

interface ZunuProps {
  pose: Pose
  face: Mood
}

/** Zunu, a wooden toy strung from nine painted tiles. His middle is x 100, he stands on y 214. */
export function Zunu({ pose, face }: ZunuProps) {
  const id = useId()
  // The name must match the gradient's id below. The useId prefix keeps several figures on one
  // page from taking each other's gradient or clip paths.
  const light: Light = { id, fill: `url(#${id}light)` }
  const limb = { pose, light }
  // Standing legs are painted before the belly, which covers their tops; sitting legs come last,
  // in front of all else.
  const legs = pose.isSitting ? (
    <>
      <SittingLeg side="L" {...limb} />
      <SittingLeg side="R" {...limb} />
    </>
  ) : (
    <>
      <Leg side="L" {...limb} />
      <Leg side="R" {...limb} />
    </>
  )
  // SVG applies the rotation first, so the lift stays vertical in the picture even when the body
  // leans. A negative lift, such as -22 for sitting, lowers him.
  return (
    <g transform={`translate(0 ${-(pose.lift ?? 0)}) rotate(${pose.body ?? 0} 100 205)`}>
      <linearGradient id={`${id}light`} x2={1} y2={1}>
        <stop stopColor="#ffffff" stopOpacity={0.22} />
        <stop offset={0.45} stopColor="#ffffff" stopOpacity={0.03} />
        <stop offset={1} stopColor="#1b1640" stopOpacity={0.2} />
      </linearGradient>
      {pose.front !== 'L' && <Arm side="L" {...limb} />}
      {pose.front !== 'R' && <Arm side="R" {...limb} />}
      {!pose.isSitting && legs}
      <path d="M93 66h14v10h-14z" fill={BIRCH_LINE} />
      <Tile name="belly" light={light} turn={pose.body ?? 0} below={pebble(tiles.chest)} />
      <Tile
        name="chest"
        light={light}
        turn={pose.body ?? 0}
        below={pebble({ x: 64, y: 6, width: 72, height: 68 })}
      />
      <HomeSign />
      <Head pose={pose} face={face} light={light} />
      {pose.front && <Arm side={pose.front} {...limb} />}
      {pose.isSitting && legs}
    </g>
  )
}
