import { joinClasses } from '@tuvo/ui'
import { type CSSProperties, type ReactNode, useRef } from 'react'
import type { FloorPoint } from './geometry'
import { positionVars } from './place'
import { castShadow, paintedSides } from './thickness'
import type { Spot } from './tileGraph'
import { hopFrames, shakeFrames, useMotion } from './useMotion'

interface Footprint {
  w: number
  d: number
}

function footprintVars({ w, d }: Footprint): CSSProperties {
  return { '--w': `${w}px`, '--d': `${d}px` } as CSSProperties
}

interface FlatProps extends FloorPoint, Footprint {
  angleDeg?: number
  className?: string
  style?: CSSProperties
  children?: ReactNode
}

/** Something that lies on the ground, around its point. */
export function Flat({ x, y, z, w, d, angleDeg, className, style, children }: FlatProps) {
  const turn = angleDeg ? { transform: `rotateZ(${angleDeg}deg)` } : undefined
  return (
    <div className="dn-at" style={positionVars({ x, y, z })}>
      <div
        className={joinClasses('dn-piece', className)}
        style={{ ...footprintVars({ w, d }), ...turn, ...style }}
      >
        {children}
      </div>
    </div>
  )
}

/** A hole in the ground. */
export function TileGap(place: FloorPoint & Footprint) {
  return <Flat {...place} z={0.6} className="dn-gap" />
}

interface TileSlotProps extends FloorPoint {
  size: number
  /** A stone may be put here now. */
  active?: boolean
  children?: ReactNode
}

/** An empty place for a tile, as high as the tiles' tops. */
export function TileSlot({ size, active = false, children, ...point }: TileSlotProps) {
  return (
    <Flat {...point} w={size} d={size} className={joinClasses('dn-slot', active && 'is-active')}>
      {children}
    </Flat>
  )
}

interface TileBridgeProps extends Spot {
  length: number
  angleDeg: number
  /** How high the tiles are that it joins. */
  height: number
  used?: boolean
  width?: number
}

/** A plank between two tiles. */
export function TileBridge({
  gx,
  gy,
  length,
  angleDeg,
  height,
  used = false,
  width = 22,
}: TileBridgeProps) {
  return (
    <Flat
      x={gx}
      y={gy}
      z={height - 6}
      w={length}
      d={width}
      angleDeg={angleDeg}
      className={joinClasses('dn-plank', used && 'is-used')}
    />
  )
}

/** The light on the water around a column that stands in it. */
export function WaterRing({ x, y, size }: FloorPoint & { size: number }) {
  return <Flat x={x - 2} y={y + 3} z={0.8} w={size * 1.3} d={size * 1.3} className="dn-glint" />
}

const BUMP: KeyframeAnimationOptions = { duration: 420, easing: 'ease-out' }

interface SlabProps extends FloorPoint, Footprint {
  h: number
  /** Its colours: `background`, and `--side` and `--side-line` for what is seen of its sides. */
  className?: string
  style?: CSSProperties
  radius?: number
  /** How thick the boards are that it is glued of. */
  board?: number
  shadow?: boolean
  /** Each new number makes it jump. */
  bumpKey?: number
  /** A drawing on its front, as inner SVG of w × h. */
  front?: ReactNode
  children?: ReactNode
}

/** A block; whatever is given as children lies on its top. */
export function Slab({
  x,
  y,
  z = 0,
  w,
  d,
  h,
  className,
  style,
  radius = Math.round(Math.min(w, d) * 0.2125),
  board,
  shadow = true,
  bumpKey = 0,
  front,
  children,
}: SlabProps) {
  const block = useRef<HTMLDivElement>(null)
  useMotion(block, bumpKey, hopFrames(7), BUMP)
  const shadows = [paintedSides({ height: h, board }), shadow && castShadow(h)]
  return (
    <div className="dn-at" style={positionVars({ x, y, z: z + h })}>
      <div
        ref={block}
        className={joinClasses('dn-piece dn-block', className)}
        style={{
          ...footprintVars({ w, d }),
          borderRadius: radius,
          boxShadow: shadows.filter(Boolean).join(),
          ...style,
        }}
      >
        {front && <BlockFront w={w} h={h} drawing={front} />}
        {children}
      </div>
    </div>
  )
}

/** A drawing on the front of a block, sheared to where the front is seen. */
export function BlockFront({ w, h, drawing }: { w: number; h: number; drawing: ReactNode }) {
  return (
    <svg
      className="dn-front"
      viewBox={`0 0 ${w} ${h}`}
      style={{ width: w, height: h }}
      aria-hidden="true"
    >
      {drawing}
    </svg>
  )
}

const LANDING: KeyframeAnimationOptions = { duration: 460, easing: 'ease-out' }
const WRONG: KeyframeAnimationOptions = { duration: 460, delay: 520 }

interface TileProps extends FloorPoint {
  size: number
  height: number
  /** The stone on it, which fills its top. */
  children: ReactNode
  /** The height of the column under it. */
  base?: number
  /** Raised by `base`, but without a column. */
  floating?: boolean
  /** A dashed ring: here it goes on. */
  next?: boolean
  notYet?: boolean
  pressed?: boolean
  /** Each new number makes it dip, so many milliseconds later: when Zunu arrives. */
  landKey?: number
  landMs?: number
  enterMs?: number
  /** Falls in from above. */
  drop?: boolean
  wrong?: boolean
  className?: string
  testId?: string
  data?: Record<`data-${string}`, string | number | undefined>
}

/** A stone to stand on, perhaps on a column. */
export function Tile({
  x,
  y,
  z = 0,
  size,
  height,
  children,
  base = 0,
  floating = false,
  next = false,
  notYet = false,
  pressed = false,
  landKey = 0,
  landMs = 0,
  enterMs = 0,
  drop = false,
  wrong = false,
  className,
  testId,
  data,
}: TileProps) {
  const tile = useRef<HTMLDivElement>(null)
  useMotion(tile, landKey, hopFrames(-5), { ...LANDING, delay: landMs })
  useMotion(
    tile,
    wrong ? 1 : 0,
    shakeFrames([0, -7, 6, -4, 0], (step) => `translateX(${step}px)`),
    WRONG,
  )
  const column = paintedSides({
    height: base,
    from: height,
    board: 12,
    inset: 1.5,
    side: 'var(--column-side)',
    line: 'var(--column-line)',
  })
  const shadows = [
    paintedSides({ height, board: 8 }),
    base > 0 && !floating && column,
    castShadow(floating ? height : height + base),
  ]
  return (
    <div
      className="dn-at"
      style={positionVars({ x, y, z: z + base + height })}
      data-testid={testId}
      {...data}
    >
      <div
        ref={tile}
        className={joinClasses(
          'dn-piece dn-tile',
          next && 'is-next',
          notYet && 'is-not-yet',
          pressed && 'is-pressed',
          drop && 'is-dropped',
          className,
        )}
        style={
          {
            ...footprintVars({ w: size, d: size }),
            '--enter': `${enterMs}ms`,
            boxShadow: shadows.filter(Boolean).join(),
          } as CSSProperties
        }
      >
        {children}
      </div>
    </div>
  )
}

interface WallProps extends FloorPoint {
  w: number
  h: number
  className?: string
  style?: CSSProperties
  children?: ReactNode
}

/** An upright panel that stands on its point and faces the front. */
export function Wall({ w, h, className, style, children, ...point }: WallProps) {
  return (
    <div className="dn-at" style={positionVars(point)}>
      <div className={joinClasses('dn-wall', className)} style={{ width: w, height: h, ...style }}>
        {children}
      </div>
    </div>
  )
}
