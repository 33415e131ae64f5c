import { BIRCH, BIRCH_LINE, BIRCH_SIDE, round } from '../cut'

interface Box {
  x: number
  y: number
  width: number
  height: number
}

interface TileShape extends Box {
  degree: number
  /** How the tile hangs on its cord, in degrees. */
  turn: number
}

/** The nine tiles he is strung from. Each has the colour of a scale degree; the home is his chest. */
export const tiles = {
  legL: { degree: 5, x: 56, y: 158, width: 40, height: 48, turn: 4 },
  legR: { degree: 7, x: 104, y: 158, width: 40, height: 48, turn: -4 },
  armL: { degree: 3, x: 34, y: 78, width: 30, height: 32, turn: 35 },
  foreL: { degree: 3, x: 14, y: 104, width: 32, height: 34, turn: 35 },
  armR: { degree: 4, x: 136, y: 78, width: 30, height: 32, turn: -35 },
  foreR: { degree: 4, x: 154, y: 104, width: 32, height: 34, turn: -35 },
  belly: { degree: 2, x: 64, y: 125, width: 72, height: 36, turn: 0 },
  chest: { degree: 1, x: 64, y: 72, width: 72, height: 51, turn: 0 },
  head: { degree: 6, x: 68, y: 12, width: 64, height: 58, turn: -5 },
} satisfies Record<string, TileShape>

export type TileName = keyof typeof tiles

/** The outline of a soft tile; `squareness` goes from a diamond to a box. */
export function pebble({ x, y, width, height }: Box, squareness = 0.84): string {
  const middleX = x + width / 2
  const middleY = y + height / 2
  const reachX = (width / 2) * squareness
  const reachY = (height / 2) * squareness
  const at = (px: number, py: number) => `${round(px)} ${round(py)}`
  return [
    `M${at(middleX, y)}`,
    `C${at(middleX + reachX, y)} ${at(x + width, middleY - reachY)} ${at(x + width, middleY)}`,
    `S${at(middleX + reachX, y + height)} ${at(middleX, y + height)}`,
    `S${at(x, middleY + reachY)} ${at(x, middleY)}`,
    `S${at(middleX - reachX, y)} ${at(middleX, y)}Z`,
  ].join('')
}

function grown({ x, y, width, height }: Box, by: number): Box {
  return { x: x - by, y: y - by, width: width + 2 * by, height: height + 2 * by }
}

/** Moves a layer straight down in the picture, although its piece is turned. */
function dropped(distance: number, turn: number): string {
  const angle = (turn * Math.PI) / 180
  return `translate(${round(distance * Math.sin(angle))} ${round(distance * Math.cos(angle))})`
}

const tileLayers = [
  { drop: 6, color: BIRCH_LINE },
  { drop: 4.8, color: BIRCH_SIDE },
  { drop: 2.9, color: BIRCH_LINE },
  { drop: 1.9, color: BIRCH_SIDE },
]

export interface Light {
  /** Addresses the gradient that lights every piece from the upper left. */
  fill: string
  /** Makes ids unique to one figure. */
  id: string
}

interface TileProps {
  name: TileName
  light: Light
  /** How far the joints above have turned the tile. */
  turn: number
  /** The outline of the piece above, which throws its shadow on this one. */
  below?: string
}

export function Tile({ name, light, turn, below }: TileProps) {
  const tile = tiles[name]
  const centre = `${tile.x + tile.width / 2} ${tile.y + tile.height / 2}`
  const squareness = name === 'head' ? 0.86 : 0.84
  const outline = pebble(grown(tile, 1), squareness)
  const face = pebble(grown(tile, -1.8), squareness)
  const clipId = `${light.id}${name}`
  return (
    <g transform={`rotate(${tile.turn} ${centre})`}>
      {tileLayers.map(({ drop, color }) => (
        <path key={drop} d={outline} transform={dropped(drop, turn + tile.turn)} fill={color} />
      ))}
      <path d={outline} fill={BIRCH} />
      <path d={face} fill={`var(--g-stone-${tile.degree})`} />
      <path d={face} fill={light.fill} />
      {below && (
        <>
          <clipPath id={clipId}>
            <path d={outline} />
          </clipPath>
          <g clipPath={`url(#${clipId})`}>
            <path
              d={below}
              transform={`rotate(${-tile.turn} ${centre}) translate(3 11)`}
              fill="#1b1640"
              opacity={0.2}
            />
          </g>
        </>
      )}
    </g>
  )
}

interface BeadProps {
  x: number
  y: number
  radius: number
  light: Light
  turn: number
}

/** A birch bead: a hand, an ear. */
export function Bead({ x, y, radius, light, turn }: BeadProps) {
  const ball = { cx: x, cy: y, r: radius }
  return (
    <>
      <circle {...ball} transform={dropped(2.6, turn)} fill={BIRCH_LINE} />
      <circle {...ball} fill={BIRCH} />
      <circle {...ball} fill={light.fill} />
    </>
  )
}
