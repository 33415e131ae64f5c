import { joinClasses } from '@tuvo/ui'
import { Bush, Sign } from '@tuvo/ui/drawing/toys'
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import {
  Actor,
  plankBetween,
  type Size,
  Slab,
  type Spot,
  Stage,
  StandingToy,
  TileBridge,
} from '../../dunya'
import { MAZE_ACTOR_SIZE, PAD, planMazeWorld, STATION } from './rules'
import { type MazeProps, WayPad } from './ways'

/** Zunu stands a little before the middle, so that his pad stays in sight. */
const FORWARD = 4

/** A clipped hedge: nobody walks there. */
function Hedge({ x, y, w }: { x: number; y: number; w: number }) {
  const leaves = Array.from({ length: Math.floor((w - 14) / 16) }, (_, index) => {
    return `M${10 + index * 16} ${index % 2 ? 8 : 14}q5 -5 10 0`
  })
  return (
    <Slab
      x={x}
      y={y}
      w={w}
      d={18}
      h={22}
      radius={9}
      board={22}
      className="maze-hedge"
      front={<path d={leaves.join('')} />}
    />
  )
}

/** The maze as a little world: behind the station one row of pads for each fork. */
export function MazeWorld({ box, ...maze }: MazeProps & { box: Size }) {
  const { t } = useTranslation()
  const { forks, fork, sounding, bounced, opened, reached, walked, isWon, shakes } = maze
  const { w, h } = box
  const plan = useMemo(
    () =>
      planMazeWorld(
        forks.map(({ ideas }) => ideas.length),
        { w, h },
      ),
    [forks, w, h],
  )
  const { pads, floor, scale, pan } = plan
  const isWalking = walked !== undefined
  /** Where Zunu comes from to a fork; for the one behind the last: where the way ends. */
  const comingFrom = (index: number): Spot =>
    index ? pads[index - 1]![forks[index - 1]!.correct]! : STATION
  const isTaken = (index: number) => {
    if (isWalking) return index <= walked
    return index < fork || (index === fork && opened !== undefined)
  }
  const here = isWalking ? comingFrom(walked + 1) : pads[fork]![reached ?? -1]
  const spot = here ?? comingFrom(fork)
  const rows = forks.map(({ correct, ideas }, index) => ({
    index,
    ways: ideas
      .map((_, way) => ({ way, isRight: way === correct, ...pads[index]![way]! }))
      .filter(({ isRight }) => isRight || index >= fork),
  }))
  const hedges = pads.flatMap((row) =>
    row.slice(1).flatMap(({ gx, gy }, index) => {
      const before = row[index]!.gx
      const width = gx - before - PAD.w - 42
      return width > 30 ? [{ x: (gx + before) / 2, y: gy - 6, w: width }] : []
    }),
  )
  return (
    <Stage
      className="maze-world"
      label={t('e3b.maze.walked')}
      box={box}
      scale={scale}
      pan={pan}
      floor={floor}
      horizon="wood"
      inlay="M0 40Q14 44 16 66T30 100H0ZM100 46Q88 50 86 70T74 100H100Z"
    >
      {rows
        .slice(0, fork + 1)
        .flatMap(({ index, ways }) =>
          ways.map(({ way, isRight, gx, gy }) => (
            <TileBridge
              key={`${index} ${way}`}
              {...plankBetween(comingFrom(index), { gx, gy })}
              height={PAD.h}
              used={isRight && isTaken(index)}
            />
          )),
        )}
      {[...rows].reverse().flatMap(({ index, ways }) =>
        ways.map(({ way, isRight, gx, gy }) => {
          const isHere = index === fork
          const isLit = (isHere && way === sounding) || (isRight && index === walked)
          return (
            <Slab
              key={`${index} ${way}`}
              x={gx}
              y={gy}
              {...PAD}
              className={joinClasses(index > fork && 'maze-future')}
              shadow={index <= fork}
              bumpKey={isLit ? 1 : 0}
            >
              {index <= fork && (
                <WayPad
                  way={way}
                  isLit={isLit}
                  isRight={isRight && isTaken(index)}
                  isWrong={isHere && way === bounced}
                />
              )}
            </Slab>
          )
        }),
      )}
      {[...hedges].reverse().map((hedge) => (
        <Hedge key={`${hedge.x} ${hedge.y}`} {...hedge} />
      ))}
      <Slab x={STATION.gx} y={STATION.gy} w={STATION.w} d={STATION.d} h={STATION.h} />
      <StandingToy toy={Sign} x={250} y={352} />
      {[34, 92, floor.w - 96, floor.w - 40].map((x) => (
        <StandingToy key={x} toy={Bush} x={floor.x + x} y={362} size={0.8} />
      ))}
      <Actor
        x={spot.gx}
        y={spot.gy + FORWARD}
        z={spot === STATION ? STATION.h : PAD.h}
        tileSize={MAZE_ACTOR_SIZE}
        shake={shakes}
        joy={isWon}
        testId="yol-maze-zunu"
      />
    </Stage>
  )
}
