import type { ZunuMove } from '@tuvo/ui/drawing/sprites'
import { type CSSProperties, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react'
import { IkonNota } from '../../components/ikon'
import type { FloorPoint } from './geometry'
import { actorHeight, actorWidth, moveTiming } from './motion'
import { positionVars } from './place'
import { type Sprite, spriteOn, useSpriteSheets } from './sprite'
import { animate, shakeFrames, useNewValue } from './useMotion'

const STILL_PICTURE = `${import.meta.env.BASE_URL}zunu-3d.webp`

/** How far beside his head the notes rise when he is happy. */
const NOTES = [-26, -8, 14, 30, 4]

const at = ({ x, y, z = 0 }: FloorPoint) => `translate3d(${x}px, ${y}px, ${z}px)`
const lifted = (height: number) => `translateZ(${height}px)`

interface ActorProps extends FloorPoint {
  /** The size of the tiles he stands on; he is a little larger. */
  tileSize: number
  /** Each new number: he shakes his head. */
  shake?: number
  /** Each new number: he presses something. */
  press?: number
  joy?: boolean
  wobble?: boolean
  pose?: ZunuMove
  /** How much higher he hops. */
  arcBoost?: number
  /** Whether he drops in when he appears. */
  enter?: boolean
  testId?: string
}

/** Zunu. Given another place he walks or hops there by himself. */
export function Actor({
  x,
  y,
  z = 0,
  tileSize,
  shake = 0,
  press = 0,
  joy = false,
  wobble = false,
  pose,
  arcBoost = 1,
  enter = true,
  testId,
}: ActorProps) {
  const isReady = useSpriteSheets()
  const width = actorWidth(tileSize)
  const anchor = useRef<HTMLDivElement>(null)
  const arc = useRef<HTMLDivElement>(null)
  const body = useRef<HTMLDivElement>(null)
  const picture = useRef<HTMLDivElement>(null)
  const shade = useRef<HTMLDivElement>(null)
  const sprite = useRef<Sprite>(undefined)
  const feet = useRef<Required<FloorPoint>>(undefined)
  const restingPose = pose ?? (joy ? 'happy' : wobble ? 'notyet' : 'idle')

  useLayoutEffect(() => {
    if (!isReady) return
    const own = spriteOn(picture.current!, width, sprite.current?.side())
    sprite.current = own
    return own.stop
  }, [isReady, width])

  useLayoutEffect(() => {
    if (isReady) sprite.current?.pose(restingPose)
  }, [isReady, restingPose])

  const dropIn = () => {
    if (!enter) return
    const frames = [{ transform: lifted(90) }, { transform: lifted(0) }]
    const easing = 'cubic-bezier(0.3, 0.7, 0.4, 1)'
    animate(arc.current, frames, { duration: 520, delay: 360, fill: 'backwards', easing })
  }
  const move = (from: Required<FloorPoint>, to: Required<FloorPoint>) => {
    const dx = to.x - from.x
    const rise = Math.abs(to.z - from.z)
    const distance = Math.hypot(dx, to.y - from.y)
    if (distance + rise === 0) return
    const { ms, arc: height } = moveTiming(Math.hypot(distance, 0.8 * rise))
    const duration = ms + 170
    const arrival = ms / duration
    const start = 0.16 * arrival
    const middle = (start + arrival) / 2
    const isHop = arcBoost > 1 || rise >= 1 || distance > 1.7 * tileSize

    if (Math.abs(dx) >= 0.5) sprite.current?.face(dx > 0 ? 'r' : 'l')
    sprite.current?.play(isHop ? 'hop' : 'walk', duration)

    animate(
      anchor.current,
      [
        { transform: at(from) },
        { transform: at(from), offset: start, easing: 'cubic-bezier(0.35, 0.05, 0.65, 0.95)' },
        { transform: at(to), offset: arrival },
        { transform: at(to) },
      ],
      { duration },
    )
    const isWalking = sprite.current && !isHop
    const lift = Math.round(height * Math.max(1, arcBoost) * (isWalking ? 0.35 : 1)) + rise / 2
    animate(
      arc.current,
      [
        { transform: lifted(0) },
        { transform: lifted(0), offset: start, easing: 'cubic-bezier(0.25, 0.6, 0.4, 1)' },
        { transform: lifted(lift), offset: middle, easing: 'cubic-bezier(0.6, 0, 0.75, 0.4)' },
        { transform: lifted(0), offset: arrival },
        { transform: lifted(0) },
      ],
      { duration },
    )
    animate(
      shade.current,
      [
        { transform: 'none' },
        { transform: 'none', offset: start },
        { transform: 'scale(0.7)', offset: middle },
        { transform: 'none', offset: arrival },
        { transform: 'none' },
      ],
      { duration },
    )
    if (!sprite.current)
      animate(body.current, leaning(Math.sign(dx) * 3, start, arrival), { duration })
  }
  const arrive = useEffectEvent((to: Required<FloorPoint>) => {
    if (feet.current) move(feet.current, to)
    else dropIn()
    feet.current = to
  })
  useLayoutEffect(() => arrive({ x, y, z }), [x, y, z])

  useNewValue(shake, () => {
    sprite.current?.play('notyet', 800)
    const strength = sprite.current ? 0.35 : 1
    const frames = shakeFrames(
      [0, -6, 6, -5, 5, -2, 0],
      (degrees) => `rotate(${degrees * strength}deg)`,
    )
    animate(body.current, frames, { duration: 460 })
  })
  useNewValue(press, () => sprite.current?.play('press', 420))

  useEffect(() => {
    if (!joy) return
    const frames = [0, 16, 0, 12, 0].map((height) => ({
      transform: lifted(height),
      easing: 'ease-in-out',
    }))
    animate(arc.current, frames, { duration: 760, delay: 480 })
  }, [joy])

  return (
    <div ref={anchor} className="dn-at" style={positionVars({ x, y, z })} data-testid={testId}>
      <div ref={shade} className="dn-shade" style={{ '--w': `${tileSize}px` } as CSSProperties} />
      <div ref={arc} className="dn-arc">
        <div className="dn-standing" style={{ width, height: actorHeight(tileSize) }}>
          <div ref={body} className="dn-body">
            {isReady ? (
              <div ref={picture} className="dn-sprite" />
            ) : (
              <img src={STILL_PICTURE} alt="" />
            )}
          </div>
          {joy &&
            NOTES.map((left, index) => (
              <span
                key={left}
                className="dn-note"
                style={{ marginLeft: left, animationDelay: `${480 + 140 * index}ms` }}
              >
                <IkonNota size={22} />
              </span>
            ))}
        </div>
      </div>
    </div>
  )
}

/** The still picture leans into its way and lands softly. */
function leaning(degrees: number, start: number, arrival: number): Keyframe[] {
  const travel = arrival - start
  const pose = (offset: number, x: number, y: number, lean = 0) => ({
    offset,
    transform: `scale(${x}, ${y}) rotate(${lean}deg)`,
  })
  return [
    pose(0, 1, 1),
    pose(start, 1.05, 0.94, -degrees),
    pose(start + 0.2 * travel, 0.97, 1.05, degrees),
    pose(start + 0.8 * travel, 0.98, 1.04, degrees),
    pose(arrival, 1.05, 0.94),
    pose(arrival + 0.6 * (1 - arrival), 0.99, 1.02),
    pose(1, 1, 1),
  ]
}
