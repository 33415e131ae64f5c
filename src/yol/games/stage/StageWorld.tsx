import { joinClasses } from '@tuvo/ui'
import { starPath } from '@tuvo/ui/drawing/cut'
import { Actor, Flat, type Size, Slab, Stage, sceneScale, Wall } from '../../dunya'
import { GameStone } from '../../kit'
import { Crowd } from './Crowd'
import type { ConcertProps } from './concert'
import {
  DROP_HEIGHT,
  MIDDLE,
  planStageWorld,
  STAGE_ACTOR_SIZE,
  type StagePlan,
  stonePlaces,
  wideningOf,
} from './rules'

const SIDES = [-1, 1] as const
/** Stars on the backdrop: how far along, how far down, how large. */
const STARS = [
  [0.2, 52, 9],
  [0.34, 84, 6],
  [0.5, 46, 11],
  [0.67, 88, 7],
  [0.8, 56, 9],
] as const

interface SceneryProps extends Pick<ConcertProps, 'isOpen' | 'isPlaying'> {
  plan: StagePlan
}

function Scenery({ plan: { floor, backY }, isOpen, isPlaying }: SceneryProps) {
  const { w } = floor
  return (
    <>
      {isPlaying &&
        SIDES.map((side) => (
          <Flat
            key={side}
            x={MIDDLE + side * 37}
            y={214}
            z={1}
            w={190}
            d={92}
            className="stage-pool"
          />
        ))}
      <Wall x={MIDDLE} y={backY} w={w} h={DROP_HEIGHT} className="stage-drop">
        <svg viewBox={`0 0 ${w} ${DROP_HEIGHT}`} aria-hidden="true">
          {STARS.map(([along, down, size]) => (
            <path key={along} d={starPath(size)} transform={`translate(${along * w} ${down})`} />
          ))}
        </svg>
        {isPlaying && (
          <>
            <i className="stage-beam" />
            <i className="stage-beam is-right" />
          </>
        )}
      </Wall>
      {SIDES.map((side) => (
        <Wall
          key={side}
          x={MIDDLE + (side * w) / 4}
          y={backY + 12}
          w={w / 2}
          h={DROP_HEIGHT - 4}
          className={joinClasses('stage-curtain', isOpen && 'is-open')}
        >
          <i style={{ transformOrigin: side < 0 ? '0 0' : '100% 0' }} />
        </Wall>
      ))}
      <Wall x={MIDDLE} y={backY + 14} z={160} w={w + 10} h={30} className="stage-valance" />
    </>
  )
}

const SPEAKER = (
  <>
    <circle cx={18} cy={17} r={7} />
    <circle cx={18} cy={43} r={12} />
  </>
)

const KEYS = Array.from({ length: 9 }, (_, index) => {
  const isGap = index === 2 || index === 6
  return { x: 13.2 + index * 8.2, length: isGap ? 15 : 9, width: isGap ? 1 : 4 }
})

function Instruments({ floor, backY }: StagePlan) {
  const aside = 0.27 * floor.w
  const drums = [
    { x: MIDDLE + aside + 46, y: backY + 50, size: 26, h: 13 },
    { x: MIDDLE + aside, y: backY + 66, size: 40, h: 20 },
  ]
  return (
    <>
      {SIDES.map((side) => (
        <Slab
          key={side}
          x={MIDDLE + side * (floor.w / 2 - 34)}
          y={backY + 56}
          w={36}
          d={30}
          h={64}
          radius={6}
          className="stage-speaker"
          front={SPEAKER}
        />
      ))}
      {drums.map(({ x, y, size, h }) => (
        <Slab
          key={x}
          x={x}
          y={y}
          w={size}
          d={size}
          h={h}
          radius={size / 2}
          board={h}
          className="stage-drum"
        />
      ))}
      <Slab x={MIDDLE - aside} y={backY + 62} w={92} d={26} h={20} radius={5}>
        <svg viewBox="0 0 92 26" aria-hidden="true">
          <path d="M5 8H87V23H5Z" fill="#ffffff" />
          {KEYS.map(({ x, length, width }) => (
            <path key={x} d={`M${x} 8v${length}`} stroke="#1b1640" strokeWidth={width} />
          ))}
        </svg>
      </Slab>
    </>
  )
}

/** The stage as a little world: curtain, lamps, instruments, and an audience. */
export function StageWorld({ box, ...concert }: ConcertProps & { box: Size }) {
  const { label, isOpen, isPlaying, isOver, notes, isLit } = concert
  const plan = planStageWorld(wideningOf(box))
  const { floor, content, pan, stonesY } = plan
  const stones = stonePlaces(notes.length, floor.w)
  const lamps = Math.max(5, Math.round(floor.w / 90))
  return (
    <Stage
      className="stage-world"
      label={label}
      box={box}
      scale={sceneScale(box.w, box.h, content)}
      pan={pan}
      floor={floor}
      state={isPlaying ? 'playing' : 'ready'}
      front={<Crowd plan={plan} />}
    >
      <Scenery plan={plan} isOpen={isOpen} isPlaying={isPlaying} />
      <Instruments {...plan} />
      {notes.map((degree, index) => (
        <Slab
          key={index}
          x={stones.xs[index]!}
          y={stonesY}
          w={stones.size}
          d={stones.size}
          h={12}
          bumpKey={isLit(index) ? 1 : 0}
        >
          <GameStone degree={degree} state={isLit(index) ? 'lit' : 'idle'} />
        </Slab>
      ))}
      {Array.from({ length: lamps }, (_, index) => (
        <Flat
          key={index}
          x={floor.x + ((index + 0.5) * floor.w) / lamps}
          y={floor.y + floor.d - 10}
          z={3}
          w={14}
          d={9}
          className={joinClasses('stage-lamp', isPlaying && 'is-on')}
        />
      ))}
      <Actor
        x={MIDDLE}
        y={194}
        tileSize={STAGE_ACTOR_SIZE}
        joy={isPlaying || isOver}
        testId="yol-stage-zunu"
      />
    </Stage>
  )
}
