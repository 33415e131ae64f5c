import type { BridgeLevel } from '@tuvo/lessons'
import { Boat, Fir, Tree } from '@tuvo/ui/drawing/toys'
import { useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonSoru } from '../../../components/ikon'
import {
  Actor,
  Hit,
  moveTiming,
  PropLayer,
  placeProps,
  plankBetween,
  type Size,
  Stage,
  StandingToy,
  sceneScale,
  Tile,
  TileBridge,
  TileSlot,
  tileHitBoxes,
  WaterRing,
} from '../../dunya'
import { GameStone } from '../../kit'
import { type RiverProps, stoneStateIn } from './river'
import { fitBridgeCamera, PILLAR_BASE, planBridge } from './rules'

interface BridgeWorldProps extends RiverProps {
  levels: readonly BridgeLevel[]
  box: Size
}

/** Where the two beams lie that carry the stones, in tile sizes from the middle. */
const BEAMS = [-0.27, 0.27]

/** The bridge as a little world. */
export function BridgeWorld(props: BridgeWorldProps) {
  const { t } = useTranslation()
  const { levels, stops, laid, wrong, isChoosing, isHidden, isLocked, here, isCrossed } = props
  const { w, h } = props.box
  const plan = useMemo(() => {
    const choice = fitBridgeCamera(levels, { w, h })
    return { ...planBridge(stops, choice), camera: choice.camera }
  }, [levels, stops, w, h])
  const { spots, gaps, tile, z, floor, river, content, pan, camera } = plan
  const [move, setMove] = useState({ from: here, to: here, count: 0 })
  if (move.to !== here) setMove({ from: move.to, to: here, count: move.count + 1 })
  const scale = sceneScale(w, h, content)
  const spot = spots[here]
  const from = spots[move.from]
  const { ms } = moveTiming(Math.hypot(spot.gx - from.gx, spot.gy - from.gy))
  const ends = [spots[0], spots[spots.length - 1]]
  const front = floor.y + floor.d
  const scenery = useMemo(
    () =>
      placeProps({
        floor,
        points: spots,
        tileSize: tile.size,
        only: 'rock',
        avoidX: [floor.x + river.x, floor.x + river.x + river.w],
        keepOut: 8,
      }),
    [floor, spots, tile, river],
  )
  return (
    <Stage
      label={t('e4b.say.bridge')}
      box={props.box}
      scale={scale}
      pan={pan}
      floor={floor}
      camera={camera}
      river={river}
      focus={(spot.gx - floor.x) / floor.w}
      state={isLocked ? 'idle' : 'ready'}
      hits={tileHitBoxes(gaps, scale).map((hit, gap) => (
        <Hit
          key={gap}
          box={hit}
          label={t('e4b.bridge.slot', { n: gap + 1 })}
          isDisabled={isLocked}
          onTap={() => props.onGap(gap)}
          testId={`yol-bridge-slot-${gap}`}
        />
      ))}
    >
      {stops.map(
        ({ gap, d }, index) =>
          gap === undefined &&
          index > 0 &&
          index < stops.length - 1 && (
            <WaterRing key={d} x={spots[index].gx} y={spots[index].gy} size={tile.size} />
          ),
      )}
      {BEAMS.map((side) => {
        const [start, end] = ends.map(({ gx, gy }) => ({ gx, gy: gy + side * tile.size }))
        return <TileBridge key={side} {...plankBetween(start, end)} height={z - 6} width={9} />
      })}
      {stops.map((stop, index) => {
        const { gap, d } = stop
        const { gx, gy } = spots[index]
        const stone = gap === undefined ? d : laid[gap]
        if (stone === undefined)
          return (
            <TileSlot key={d} x={gx} y={gy} z={z} size={tile.size} active={isChoosing && !isLocked}>
              <IkonSoru />
            </TileSlot>
          )
        const isPillar = gap === undefined
        return (
          <Tile
            key={`${d} ${stone}`}
            x={gx}
            y={gy}
            size={tile.size}
            height={tile.height}
            base={PILLAR_BASE}
            floating={!isPillar}
            drop={!isPillar}
            wrong={gap !== undefined && gap === wrong}
            landKey={index === here ? move.count : 0}
            landMs={ms}
            enterMs={isPillar ? 60 * index : 0}
            testId={isPillar ? `yol-bridge-pillar-${d}` : `yol-bridge-tile-${gap}`}
          >
            <GameStone
              degree={stone}
              state={stoneStateIn(props, stop, stone)}
              isHidden={isHidden && !isPillar}
            />
          </Tile>
        )
      })}
      <PropLayer items={scenery} scale={scale} />
      <StandingToy toy={Fir} x={floor.x + 20} y={floor.y + 30} />
      <StandingToy toy={Tree} x={floor.x + floor.w - 20} y={floor.y + 50} size={0.56} />
      <StandingToy toy={Boat} x={floor.x + river.x + river.w * 0.55} y={front - 34} size={0.7} />
      <Actor
        x={spot.gx}
        y={spot.gy}
        z={z}
        tileSize={tile.size}
        shake={wrong === undefined ? 0 : wrong + 1}
        joy={isCrossed}
        testId="yol-bridge-zunu"
      />
    </Stage>
  )
}
