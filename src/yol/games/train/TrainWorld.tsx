import { trainLength, WAGON_LENGTHS } from '@tuvo/lessons'
import { Clock, Depot, Puff, Wheel } from '@tuvo/ui/drawing/games'
import { Fir, Tree } from '@tuvo/ui/drawing/toys'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Actor, Flat, Hit, type Size, Slab, Stage, StandingToy, sceneScale } from '../../dunya'
import { GameStone } from '../../kit'
import {
  BED_HEIGHT,
  PLATFORM_HEIGHT,
  planTrainWorld,
  RAIL_Y,
  ROLL,
  STEP,
  TRAIN_ACTOR_SIZE,
  WAGON_DEPTH,
  wagonHitBox,
  wagonOffsets,
} from './rules'
import type { TrackProps } from './track'

const BACK_MS = 450
/** Where the wagons stand on their wheels. */
const AXLE = BED_HEIGHT + 4

/** Two wheels on the front of a wagon. */
function Wheels({ width, height }: { width: number; height: number }) {
  return [14, width - 14].map((x) => <Wheel key={x} x={x} y={height - 2} radius={7.5} />)
}

function Engine({ x, isDriving }: { x: number; isDriving: boolean }) {
  return (
    <>
      <Slab
        x={x}
        y={RAIL_Y}
        z={AXLE}
        w={56}
        d={WAGON_DEPTH}
        h={24}
        radius={10}
        shadow={false}
        className="train-engine-block"
        front={<Wheels width={56} height={24} />}
      />
      <Slab
        x={x - 14}
        y={RAIL_Y}
        z={AXLE + 24}
        w={26}
        d={42}
        h={16}
        radius={6}
        board={16}
        shadow={false}
        className="train-cab"
        front={<rect x={6} y={3} width={14} height={9} rx={2} fill="var(--g-window)" />}
      />
      <Slab
        x={x + 14}
        y={RAIL_Y}
        z={AXLE + 24}
        w={15}
        d={15}
        h={14}
        radius={7.5}
        shadow={false}
        className="train-chimney"
      />
      {isDriving &&
        [0, 520, 1040].map((delay) => (
          <div key={delay} className="dn-at train-puff" style={{ animationDelay: `${delay}ms` }}>
            <StandingToy toy={Puff} x={x + 14} y={RAIL_Y} z={AXLE + 40} size={0.7} />
          </div>
        ))}
    </>
  )
}

/** The train as a little world. */
export function TrainWorld({ box, ...train }: TrackProps & { box: Size }) {
  const { t } = useTranslation()
  const { track, wagons, degree, isDriving, rollMs, isLocked, shakes, isLit } = train
  const plan = planTrainWorld(track)
  const { start, trackLength, railLength, floor, station, content, pan } = plan
  const [pressed, setPressed] = useState<number>()
  const scale = sceneScale(box.w, box.h, content)
  const offsets = wagonOffsets(wagons)
  const used = trainLength([...wagons])
  const bedX = start + railLength / 2 - 13
  const shift = {
    '--x': `${isDriving ? ROLL : 0}px`,
    '--y': '0px',
    '--z': '0px',
    transition: `transform ${isDriving ? rollMs : BACK_MS}ms ease-in-out`,
  } as CSSProperties
  return (
    <Stage
      label={t('e4a.train.track')}
      box={box}
      scale={scale}
      pan={pan}
      floor={floor}
      horizon="viaduct"
      inlay="M100 0V40Q80 44 74 22T60 0Z"
      state={isLocked ? 'idle' : 'ready'}
      hits={wagons.map((kind, index) => (
        <Hit
          key={index}
          box={wagonHitBox(plan, { offset: offsets[index], length: WAGON_LENGTHS[kind] }, scale)}
          label={train.labelOf(index)}
          isDisabled={isLocked}
          onTap={() => train.onTakeOff(index)}
          onPress={(isDown) => setPressed(isDown ? index : undefined)}
          testId={`yol-train-wagon-${index}`}
          data={{ 'data-wagon': kind }}
        />
      ))}
    >
      <Flat x={bedX} y={RAIL_Y} z={BED_HEIGHT} w={railLength} d={64} className="train-bed">
        {Array.from({ length: track - used }, (_, index) => (
          <i
            key={index}
            className="train-mark"
            style={{ left: start + (used + index) * STEP - bedX + railLength / 2 + 5 }}
          />
        ))}
      </Flat>
      <StandingToy toy={Depot} x={station.x + 84} y={142} />
      <StandingToy toy={Tree} x={start + trackLength - 6} y={142} />
      <StandingToy toy={Fir} x={start + trackLength + 40} y={148} size={0.66} />
      <Slab {...station} w={104} d={58} h={PLATFORM_HEIGHT} radius={8} />
      <StandingToy toy={Clock} x={station.x - 38} y={140} z={PLATFORM_HEIGHT} size={0.56} />
      <div className="dn-at" style={shift}>
        {wagons.map((kind, index) => {
          const length = WAGON_LENGTHS[kind] * STEP
          const isEmpty = kind === 'rest'
          const h = isEmpty ? 8 : 18
          return (
            <Slab
              key={index}
              x={start + offsets[index] * STEP + length / 2}
              y={RAIL_Y + (index === pressed ? 2 : 0)}
              z={AXLE}
              w={length - 4}
              d={WAGON_DEPTH}
              h={h}
              radius={9}
              shadow={false}
              bumpKey={isLit(index) ? 1 : 0}
              front={<Wheels width={length - 4} height={h + 2} />}
            >
              {isEmpty ? (
                <b className="train-rest">–</b>
              ) : (
                <GameStone degree={degree} state={isLit(index) ? 'lit' : 'idle'} />
              )}
            </Slab>
          )
        })}
        <Engine x={start + trackLength + 32} isDriving={isDriving} />
      </div>
      <Actor
        x={station.x}
        y={station.y + 4}
        z={PLATFORM_HEIGHT}
        tileSize={TRAIN_ACTOR_SIZE}
        shake={shakes}
        joy={isDriving}
        testId="yol-train-zunu"
      />
    </Stage>
  )
}
