import { isHomeDegree, type NestLevel } from '@tuvo/lessons'
import { useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  Actor,
  Hit,
  House,
  markerTileRatio,
  moveTiming,
  PropLayer,
  placeMarkerBesideActor,
  placeProps,
  type Size,
  Stage,
  sceneScale,
  Tile,
  TileBridge,
  tileHitBoxes,
} from '../../dunya'
import { GameStone } from '../../kit'
import { type MapProps, useMapStoneLabel, walkedPlanks } from './map'
import { fitNestCamera, planNestWorld } from './rules'

interface NestWorldProps extends MapProps {
  box: Size
  levels: readonly NestLevel[]
  /** Each wrong way makes Zunu shake his head. */
  shakes: number
}

/** The map as a little world. */
export function NestWorld(props: NestWorldProps) {
  const { t } = useTranslation()
  const { box, levels, level, path, neighbours, isLocked, isLost, isHome, shakes } = props
  const { stateOf, onTap } = props
  const labelOf = useMapStoneLabel(level)
  const { w, h } = box
  const { camera, floor, tile, tiles, planks, content, pan } = useMemo(() => {
    const choice = fitNestCamera(levels, { w, h })
    return { ...planNestWorld(level, choice), camera: choice.camera }
  }, [levels, level, w, h])
  const scenery = useMemo(
    () =>
      placeProps({
        floor,
        points: tiles,
        tileSize: tile.size,
        segments: planks.map(({ a, b }) => [
          tiles[a]!.gx,
          tiles[a]!.gy,
          tiles[b]!.gx,
          tiles[b]!.gy,
        ]),
      }),
    [floor, tiles, tile, planks],
  )
  const [pressed, setPressed] = useState<number>()
  const here = path[path.length - 1]!
  const [move, setMove] = useState({ from: here, to: here, count: 0 })
  if (move.to !== here) setMove({ from: move.to, to: here, count: move.count + 1 })
  const spot = tiles[here]!
  const from = tiles[move.from]!
  const { ms } = moveTiming(Math.hypot(spot.gx - from.gx, spot.gy - from.gy))
  const walked = walkedPlanks(path)
  const scale = sceneScale(w, h, content)
  const isNext = (index: number) => !isLocked && neighbours.includes(index)
  const homes = tiles.filter(({ index }) => isHomeDegree(level.stones[index] ?? 1))
  return (
    <Stage
      label={t('e4a.nest.map')}
      box={box}
      scale={scale}
      pan={pan}
      floor={floor}
      camera={camera}
      inlay="M0 0H34Q40 20 24 32T0 44ZM100 56Q90 60 89 76T84 100H100Z"
      focus={spot.gx / 620}
      state={isLocked ? 'idle' : 'ready'}
      hits={tileHitBoxes(tiles, scale).map((hit, index) => (
        <Hit
          key={index}
          box={hit}
          label={labelOf(index)}
          isDisabled={!isNext(index)}
          onTap={() => onTap(index)}
          onPress={(isDown) => setPressed(isDown ? index : undefined)}
          testId={`yol-nest-stone-${index}`}
        />
      ))}
    >
      {planks.map(({ key, gx, gy, length, angleDeg }) => (
        <TileBridge
          key={key}
          gx={gx}
          gy={gy}
          length={length}
          angleDeg={angleDeg}
          height={tile.height}
          used={walked.has(key)}
        />
      ))}
      {tiles.map(({ index, gx, gy }) => (
        <Tile
          key={index}
          x={gx}
          y={gy}
          size={tile.size}
          height={tile.height}
          next={isNext(index)}
          pressed={index === pressed}
          notYet={isLost && index === here}
          landKey={index === here ? move.count : 0}
          landMs={ms}
          enterMs={70 * index}
        >
          <GameStone degree={level.stones[index] ?? 1} state={stateOf(index)} />
        </Tile>
      ))}
      <PropLayer items={scenery} scale={scale} />
      {homes.map(({ index, gx, gy }) => {
        const place = { gx, gy, z: tile.height, size: tile.size }
        const { marker, ghost } = placeMarkerBesideActor(place, true, camera)
        return (
          <House
            key={index}
            x={gx + marker.dx}
            y={gy + marker.dy}
            z={tile.height}
            height={tile.size * markerTileRatio}
            ghost={ghost && index === here}
          />
        )
      })}
      <Actor
        x={spot.gx}
        y={spot.gy}
        z={tile.height}
        tileSize={tile.size}
        shake={shakes}
        joy={isHome}
        testId="yol-nest-zunu"
      />
    </Stage>
  )
}
