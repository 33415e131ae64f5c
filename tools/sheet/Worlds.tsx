import { Clock, Depot, Puff, Rock, Tuft } from '@tuvo/ui/drawing/games'
import { Boat, Bush, Fir, Sign, Tree } from '@tuvo/ui/drawing/toys'
import { type ReactNode, useState } from 'react'
import { IkonSoru } from '../../src/components/ikon'
import {
  Actor,
  Flat,
  fitFloorView,
  Hit,
  House,
  layoutTileGraph,
  PropLayer,
  placeMarkerBesideActor,
  placeProps,
  type River,
  Slab,
  Stage,
  StandingToy,
  sceneScale,
  Tile,
  TileBridge,
  TileGap,
  TileSlot,
  tileHitBoxes,
  Wall,
  WaterRing,
} from '../../src/yol/dunya'
import { GameStone } from '../../src/yol/kit/GameStone'
import { Part } from './Part'

const plot = { x: 235, y: 160, w: 150, d: 120 }
const box = { w: 190, h: 190 }
const view = fitFloorView(plot, [{ x: 310, y: 220, z: 90 }], undefined, true)

interface AloneProps {
  name: string
  river?: River
  children?: ReactNode
}

/** One piece of the worlds on a small land of its own. */
function Alone({ name, river, children }: AloneProps) {
  return (
    <figure>
      <Stage
        label={name}
        box={box}
        scale={sceneScale(box.w, box.h, view.content)}
        pan={view.pan}
        floor={plot}
        river={river}
      >
        {children}
      </Stage>
      <figcaption>{name}</figcaption>
    </figure>
  )
}

const toys = { Fir, Tree, Bush, Boat, Sign, Rock, Tuft, Clock, Depot, Puff }

const nodes = [
  { x: 50, y: 20 },
  { x: 92, y: 41 },
  { x: 76, y: 74 },
  { x: 24, y: 74 },
  { x: 8, y: 41 },
]
const edges = [
  [0, 1],
  [1, 2],
  [2, 3],
  [3, 4],
  [0, 3],
] as const
const degrees = [1, 3, 5, 3, 1]
const mapBox = { w: 560, h: 320 }

/** Zunu goes where he is sent. */
function StoneMap() {
  const [here, setHere] = useState(3)
  const [moves, setMoves] = useState(0)
  const [shakes, setShakes] = useState(0)
  const layout = layoutTileGraph(nodes, edges, undefined, { tight: true })
  const { size, height } = layout.tile
  const scale = sceneScale(mapBox.w, mapBox.h, layout.content)
  const spot = layout.tiles[here]!
  const home = placeMarkerBesideActor({ ...spot, z: height, size }, true)
  const go = (index: number) => {
    if (index === here) return setShakes(shakes + 1)
    setHere(index)
    setMoves(moves + 1)
  }
  return (
    <Stage
      label="Map"
      box={mapBox}
      scale={scale}
      pan={layout.pan}
      floor={layout.floor}
      focus={spot.gx / 620}
      hits={tileHitBoxes(layout.tiles, scale).map((hit, index) => (
        <Hit key={index} box={hit} label={`${index + 1}`} onTap={() => go(index)} />
      ))}
    >
      {layout.planks.map(({ key, ...plank }) => (
        <TileBridge key={key} {...plank} height={height} used={key === '0-3'} />
      ))}
      {layout.tiles.map(({ index, gx, gy }) => (
        <Tile
          key={index}
          x={gx}
          y={gy}
          size={size}
          height={height}
          next={index === 0}
          landKey={index === here ? moves : 0}
          landMs={450}
          enterMs={70 * index}
        >
          <GameStone degree={degrees[index]!} state={index === here ? 'lit' : 'idle'} />
        </Tile>
      ))}
      <PropLayer
        items={placeProps({ floor: layout.floor, points: layout.tiles, tileSize: size })}
        scale={scale}
      />
      <House
        x={spot.gx + home.marker.dx}
        y={spot.gy + home.marker.dy}
        z={height}
        height={size / 2}
        ghost={home.ghost}
      />
      <Actor x={spot.gx} y={spot.gy} z={height} tileSize={size} shake={shakes} joy={here === 0} />
    </Stage>
  )
}

export function Worlds() {
  const tile = { x: 310, y: 215, size: 64, height: 23 }
  return (
    <Part title="Little worlds">
      <StoneMap />
      <Alone name="Tile">
        <Tile {...tile} next>
          <GameStone degree={5} />
        </Tile>
      </Alone>
      <Alone name="Tile on a column">
        <Tile {...tile} base={56}>
          <GameStone degree={8} state="ok" />
        </Tile>
      </Alone>
      <Alone name="Tile, not yet">
        <Tile {...tile} notYet>
          <GameStone degree={2} state="no" />
        </Tile>
      </Alone>
      <Alone name="TileSlot, TileBridge">
        <TileBridge gx={310} gy={220} length={130} angleDeg={-8} height={20} used />
        <TileSlot x={310} y={216} z={24} size={56} active>
          <IkonSoru />
        </TileSlot>
      </Alone>
      <Alone name="TileGap">
        <TileGap x={310} y={218} w={76} d={62} />
      </Alone>
      <Alone name="River, WaterRing" river={{ x: 30, w: 92 }}>
        <WaterRing x={310} y={215} size={64} />
        <Tile {...tile} base={20}>
          <GameStone degree={3} />
        </Tile>
      </Alone>
      <Alone name="Slab">
        <Slab
          x={310}
          y={218}
          w={104}
          d={58}
          h={34}
          front={<circle cx={52} cy={17} r={9} fill="var(--g-honey)" />}
        >
          <GameStone degree={6} len={2} state="lit" />
        </Slab>
      </Alone>
      <Alone name="Wall, Flat">
        <Flat x={310} y={240} w={90} d={30} style={{ background: 'var(--g-honey)' }} />
        <Wall x={310} y={200} w={104} h={60} style={{ background: 'var(--g-curtain)' }} />
      </Alone>
      {Object.entries(toys).map(([name, toy]) => (
        <Alone key={name} name={name}>
          <StandingToy toy={toy} x={310} y={236} size={1} />
        </Alone>
      ))}
      <Alone name="House, ghost">
        <House x={275} y={230} height={50} />
        <House x={345} y={230} height={50} ghost />
      </Alone>
    </Part>
  )
}
