import { Bush, Tree } from '@tuvo/ui/drawing/toys'
import type { CSSProperties } from 'react'
import { useTranslation } from 'react-i18next'
import { Actor, type Size, Slab, Stage, StandingToy, sceneScale, Wall } from '../../dunya'
import { GameStone } from '../../kit'
import type { HouseProps } from './house'
import { Roof } from './Roof'
import { CAR, FLOOR, LIFT_ACTOR_SIZE, planHouse } from './rules'

/** The house as a little world: a floor for each note, and a lift beside them. */
export function ElevatorWorld({ box, ...house }: HouseProps & { box: Size }) {
  const { t } = useTranslation()
  const { floors, lift, moveMs, isRevealed, isSolved, shakes } = house
  const plan = planHouse(floors.length)
  const { ground, content, pan, posts, wallY, wallHeight, car } = plan
  const [first, middle, last] = posts as [number, number, number]
  const centre = (first + last) / 2
  const ride = {
    '--x': `${car.x}px`,
    '--y': `${car.y}px`,
    '--z': `${(plan.floors[floors.indexOf(lift)]?.z ?? 0) + FLOOR.h - CAR.h + 2}px`,
    transition: `transform ${moveMs}ms linear`,
  } as CSSProperties
  return (
    <Stage
      className="lift-world"
      label={t('e4c.elevator.building')}
      box={box}
      scale={sceneScale(box.w, box.h, content)}
      pan={pan}
      floor={ground}
      horizon="town"
    >
      <Wall x={centre} y={wallY - 4} w={last - first + 16} h={wallHeight} className="lift-wall" />
      <Wall
        x={(middle + last) / 2}
        y={wallY - 3}
        w={last - middle}
        h={wallHeight}
        className="lift-shaft"
      />
      {posts.map((x) => (
        <Wall key={x} x={x} y={wallY} w={14} h={wallHeight} className="lift-post" />
      ))}
      <Wall
        x={centre}
        y={wallY}
        z={wallHeight - 2}
        w={last - first + 34}
        h={14}
        className="lift-post"
      />
      <Wall x={centre} y={wallY + 1} z={wallHeight + 10} w={246} h={52}>
        <Roof />
      </Wall>
      {plan.floors.map((place, index) => (
        <Slab
          key={index}
          {...place}
          {...FLOOR}
          shadow={index === 0}
          bumpKey={floors[index] === lift ? 1 : 0}
        >
          <GameStone
            degree={floors[index]!}
            isHidden={!isRevealed}
            state={floors[index] === lift ? 'lit' : 'idle'}
          />
        </Slab>
      ))}
      <StandingToy toy={Bush} x={ground.x + 16} y={282} size={0.5} />
      <StandingToy toy={Tree} x={ground.x + ground.w - 15} y={270} size={0.56} />
      <div className="dn-at" style={ride} data-testid="yol-elevator-car">
        <Slab x={0} y={0} {...CAR} shadow={false} className="lift-cab" />
        <Actor
          x={0}
          y={4}
          z={CAR.h}
          tileSize={LIFT_ACTOR_SIZE}
          shake={shakes}
          joy={isSolved}
          enter={false}
          testId="yol-elevator-zunu"
        />
      </div>
    </Stage>
  )
}
