import { joinClasses } from '@tuvo/ui'
import { Fir } from '@tuvo/ui/drawing/toys'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  Actor,
  Flat,
  moveTiming,
  PropLayer,
  placeProps,
  type Size,
  Stage,
  StandingToy,
  sceneScale,
  Tile,
  TileGap,
} from '../../dunya'
import { LedgeFace, type MountainProps } from './ledges'
import { planClimbWorld } from './rules'

const LEGEND_HEIGHT = 26

/** The mountain as a little world, and below it what its lines mean. */
export function ClimbWorld({ box: room, ...climb }: MountainProps & { box: Size }) {
  const { t } = useTranslation()
  const box = { w: room.w, h: room.h - LEGEND_HEIGHT }
  const { level, here, position, isOnTop, isWalking, wobble, shakes } = climb
  const { stops, gaps, floor, tile, content, pan } = planClimbWorld(level)
  const [move, setMove] = useState({ from: here, to: here, count: 0 })
  if (move.to !== here) setMove({ from: move.to, to: here, count: move.count + 1 })
  const scale = sceneScale(box.w, box.h, content)
  const from = stops[move.from]!
  const stop = stops[here]!
  const { ms } = moveTiming(Math.hypot(stop.gx - from.gx, stop.z - from.z))
  return (
    <>
      <Stage
        className="climb-world"
        label={t('e4a.climb.mountain')}
        box={box}
        scale={scale}
        pan={pan}
        floor={floor}
        horizon="peaks"
        inlay="M0 62Q20 52 40 70T72 100H0Z"
        focus={(stop.gx - floor.x) / floor.w}
        state={isOnTop ? 'idle' : 'ready'}
      >
        {gaps.map((gap) => (
          <TileGap key={gap.x} {...gap} />
        ))}
        {stops.slice(1).map(({ gx, gy, isLeap }, index) => {
          const w = gx - stops[index]!.gx
          return (
            <Flat
              key={index}
              x={gx - w / 2}
              y={gy + tile.size * 0.85}
              z={0.8}
              w={w}
              d={7}
              className={joinClasses(
                'climb-way',
                isLeap && 'is-leap',
                index < position && 'is-used',
              )}
            />
          )
        })}
        {stops.map(({ degree, gx, gy, base }, index) => (
          <Tile
            key={index}
            x={gx}
            y={gy}
            size={tile.size}
            height={tile.height}
            base={base}
            next={index === position + 1}
            notYet={wobble && index === here}
            landKey={index === here ? move.count : 0}
            landMs={ms}
            enterMs={60 * index}
            testId={`yol-climb-ledge-${index}`}
            data={{ 'data-degree': degree }}
          >
            <LedgeFace {...climb} index={index} />
          </Tile>
        ))}
        <PropLayer
          items={placeProps({ floor, points: stops, tileSize: tile.size, keepOut: 6 })}
          scale={scale}
        />
        <StandingToy toy={Fir} x={floor.x + 20} y={floor.y + 30} />
        <StandingToy toy={Fir} x={floor.x + floor.w - 20} y={floor.y + 20} size={0.5} />
        <Actor
          key={isWalking ? 'walk' : 'climb'}
          x={stop.gx}
          y={stop.gy}
          z={stop.z}
          tileSize={tile.size}
          shake={shakes}
          wobble={wobble}
          joy={isOnTop && here === stops.length - 1}
          enter={!isWalking}
          arcBoost={stop.isLeap ? 1.8 : 1}
          testId="yol-zunu-marker"
        />
      </Stage>
      <p className="climb-legend" style={{ height: LEGEND_HEIGHT }}>
        {t('e4a.climb.legend')}
      </p>
    </>
  )
}
