import type { CSSProperties } from 'react'
import { type Camera, type FloorPoint, radians } from './geometry'

/** Places an anchor on the ground. */
export function positionVars({ x, y, z = 0 }: FloorPoint): CSSProperties {
  return { '--x': `${x}px`, '--y': `${y}px`, '--z': `${z}px` } as CSSProperties
}

/** Turns a flat picture that stands on the ground back to the viewer. */
export function billboardTransform({ yawDeg, tiltDeg }: Camera): string {
  return `rotateZ(${-yawDeg}deg) rotateX(${-tiltDeg}deg)`
}

export function groundTransform({ yawDeg, tiltDeg }: Camera, extraTilt = 0): string {
  return `rotateX(${tiltDeg + extraTilt}deg) rotateZ(${yawDeg}deg)`
}

/** What the pieces must know of the camera. */
export function cameraVars(camera: Camera): CSSProperties {
  const steepness = Math.tan(radians(camera.tiltDeg))
  const yaw = radians(camera.yawDeg)
  return {
    '--face': billboardTransform(camera),
    '--fall-x': steepness * Math.sin(yaw),
    '--fall-y': steepness * Math.cos(yaw),
  } as CSSProperties
}
