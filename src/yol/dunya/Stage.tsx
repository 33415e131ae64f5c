import { type CSSProperties, type ReactNode, useEffect, useLayoutEffect, useRef } from 'react'
import { usePress } from '../../platform'
import { type FrameStats, frameStats } from '../../store/frameProbe'
import { beginFrameProbe, cancelFrameProbe, finishFrameProbe } from '../../store/worldMode'
import { isUnmeant } from '../kit/doubleTap'
import {
  type Box,
  type Camera,
  defaultCamera,
  type FloorRect,
  LAND_HEIGHT,
  type Pan,
  type Size,
  sceneCanvas,
  worldFloor,
} from './geometry'
import { Flat } from './pieces'
import { cameraVars, groundTransform } from './place'
import { type Horizon, Sky } from './Sky'
import { paintedSides } from './thickness'
import { runTiltIntro } from './tiltIntro'
import './dunya.css'

/** A river through the land, from the front to the back; x counts from the land's left edge. */
export interface River {
  x: number
  w: number
}

interface LandProps {
  floor: FloorRect
  inlay?: string
  river?: River
}

function Land({ floor: { x, y, w, d }, inlay, river }: LandProps) {
  const middle = y + d / 2
  return (
    <>
      <Flat
        x={x + w / 2}
        y={middle}
        w={w}
        d={d}
        className="dn-land"
        style={{ boxShadow: paintedSides({ height: LAND_HEIGHT, board: 15 }) }}
      >
        {inlay && (
          <svg viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
            <path d={inlay} />
          </svg>
        )}
      </Flat>
      {river && (
        <Flat
          x={x + river.x + river.w / 2}
          y={middle}
          z={0.4}
          w={river.w}
          d={d}
          className="dn-river"
          style={{ boxShadow: paintedSides({ height: LAND_HEIGHT, board: 15 }) }}
        >
          <svg viewBox="0 0 200 100" preserveAspectRatio="none" aria-hidden="true">
            <path d="M14 22q9 -6 18 0t18 0M120 12q9 -6 18 0t18 0M60 84q9 -6 18 0t18 0M150 92q8 -6 16 0t16 0" />
          </svg>
        </Flat>
      )}
    </>
  )
}

function paceOf(verdict: string, { n, avgMs, longCount, maxMs }: FrameStats): string {
  return `${verdict} n=${n} avg=${avgMs.toFixed(1)} long=${longCount} max=${maxMs.toFixed(0)}`
}

interface StageProps extends LandProps {
  /** The accessible name of the world. */
  label: string
  box: Size
  /** How large the canvas is drawn, from `sceneScale`. */
  scale: number
  pan: Pan
  camera?: Camera
  horizon?: Horizon
  focus?: number
  /** What the game does now, such as "ready", "playing" or "idle". */
  state?: string
  /** Touch fields over the canvas. */
  hits?: ReactNode
  /** What is always nearest, drawn flat over the canvas. */
  front?: ReactNode
  /** Whether this scene may watch how fast the device draws. */
  probe?: boolean
  className?: string
  /** What lies, stands and moves on the land, from the back to the front. */
  children: ReactNode
}

/** A little world: a plywood land under a calm sky. */
export function Stage({
  label,
  box,
  scale,
  pan,
  floor,
  inlay,
  river,
  camera = defaultCamera,
  horizon = 'hills',
  focus = 0.5,
  state = 'ready',
  hits,
  front,
  probe = true,
  className = '',
  children,
}: StageProps) {
  const frame = useRef<HTMLFieldSetElement>(null)
  const ground = useRef<HTMLDivElement>(null)
  const latestCamera = useRef(camera)
  useLayoutEffect(() => {
    latestCamera.current = camera
  }, [camera])

  useEffect(() => {
    const isProbing = probe && beginFrameProbe()
    let isWatching = isProbing
    const cancelIntro = runTiltIntro(
      ground.current!,
      () => latestCamera.current,
      ({ stamps, hidden }) => {
        if (!isProbing) return
        isWatching = false
        const stats = hidden ? undefined : frameStats(stamps)
        const verdict = finishFrameProbe(stats)
        if (stats && frame.current) frame.current.dataset.pace = paceOf(verdict, stats)
      },
    )
    return () => {
      cancelIntro()
      if (isWatching) cancelFrameProbe()
    }
  }, [probe])

  return (
    <fieldset
      ref={frame}
      className={`dn-world ${className}`}
      aria-label={label}
      style={{ width: box.w, height: box.h }}
      data-world="3d"
      data-variant={river ? 'water' : 'island'}
      data-tilt={camera.tiltDeg}
      data-scale={scale.toFixed(2)}
      data-state={state}
    >
      <Sky focus={focus} horizon={horizon} />
      <div
        className="dn-canvas"
        style={{ ...sizeVars(sceneCanvas), transform: `translate(-50%, -50%) scale(${scale})` }}
      >
        <div
          className="dn-camera"
          style={{
            perspective: camera.perspective,
            perspectiveOrigin: `${camera.originX * 100}% ${camera.originY * 100}%`,
          }}
        >
          <div
            ref={ground}
            className="dn-ground"
            style={{
              ...cameraVars(camera),
              left: worldFloor.cx - worldFloor.w / 2 + pan.dx,
              top: worldFloor.cy - worldFloor.d / 2 + pan.dy,
              width: worldFloor.w,
              height: worldFloor.d,
              transform: groundTransform(camera),
            }}
          >
            <Land floor={floor} inlay={inlay} river={river} />
            {children}
          </div>
        </div>
        {front}
        {hits}
      </div>
    </fieldset>
  )
}

function sizeVars({ w, h }: Size): CSSProperties {
  return { width: w, height: h }
}

interface HitProps {
  box: Box
  label: string
  onTap(): void
  /** Still answers a tap, but says that it is not to be tapped now. */
  isDisabled?: boolean
  onPress?(isPressed: boolean): void
  testId?: string
  data?: Record<`data-${string}`, string | number | undefined>
}

/** A touch field over something drawn: flat, so that a finger finds it. */
export function Hit({ box, label, onTap, isDisabled = false, onPress, testId, data }: HitProps) {
  const press = usePress(
    (touch) => {
      if (!isUnmeant(touch)) onTap()
    },
    (isHeld) => onPress?.(isHeld && !isDisabled),
  )
  return (
    <div className="dn-hit" style={{ left: box.x, top: box.y, width: box.w, height: box.h }}>
      <button
        type="button"
        className="dn-hit-btn"
        aria-label={label}
        aria-disabled={isDisabled}
        data-testid={testId}
        {...data}
        {...press}
      />
    </div>
  )
}
