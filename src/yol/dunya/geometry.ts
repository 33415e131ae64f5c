/** A point above the ground: x to the right, y towards the viewer, z up. */
export interface FloorPoint {
  x: number
  y: number
  z?: number
}

/** A part of the ground: its back left corner, width and depth. */
export interface FloorRect {
  x: number
  y: number
  w: number
  d: number
}

export interface Box {
  x: number
  y: number
  w: number
  h: number
}

export interface Size {
  w: number
  h: number
}

/** Whole pixels that move the middle of the ground on the canvas. */
export interface Pan {
  dx: number
  dy: number
}

/** What a world needs of the canvas, and the pan that shows it. */
export interface View {
  content: Size
  pan: Pan
}

/** How the ground is looked at; the origin is a share of the canvas. */
export interface Camera {
  tiltDeg: number
  yawDeg: number
  perspective: number
  originX: number
  originY: number
}

interface Floor {
  w: number
  d: number
  /** Where the middle of the ground lies on the canvas. */
  cx: number
  cy: number
}

/** The drawing of a world before it is scaled to its box. */
export const sceneCanvas: Size = { w: 706, h: 486 }

export const worldFloor: Floor = { w: 620, d: 440, cx: 329, cy: 250 }

/** How thick the land is. */
export const LAND_HEIGHT = 45

export const tiltPresets = [48, 54, 60] as const

export const defaultCamera: Camera = {
  tiltDeg: tiltPresets[0],
  yawDeg: -8,
  perspective: 1800,
  originX: 0.5,
  originY: 0.45,
}

export function cameraWithTilt(tiltDeg: number): Camera {
  return { ...defaultCamera, tiltDeg }
}

export function radians(degrees: number): number {
  return (degrees * Math.PI) / 180
}

export function pannedFloor({ dx, dy }: Pan): Floor {
  return { ...worldFloor, cx: worldFloor.cx + dx, cy: worldFloor.cy + dy }
}

export interface ProjectedPoint {
  x: number
  y: number
  /** How much larger than at the middle of the ground things are seen here. */
  k: number
}

/** Where a point of the ground is seen on the canvas. */
export function projectPoint(
  { x, y, z = 0 }: FloorPoint,
  camera = defaultCamera,
  floor = worldFloor,
): ProjectedPoint {
  const yaw = radians(camera.yawDeg)
  const tilt = radians(camera.tiltDeg)
  const right = x - floor.w / 2
  const near = y - floor.d / 2
  const across = right * Math.cos(yaw) - near * Math.sin(yaw)
  const along = right * Math.sin(yaw) + near * Math.cos(yaw)
  const down = along * Math.cos(tilt) - z * Math.sin(tilt)
  const closeness = along * Math.sin(tilt) + z * Math.cos(tilt)
  const k = camera.perspective / (camera.perspective - closeness)
  const originX = sceneCanvas.w * camera.originX
  const originY = sceneCanvas.h * camera.originY
  return {
    x: originX + (floor.cx + across - originX) * k,
    y: originY + (floor.cy + down - originY) * k,
    k,
  }
}

/** How large the canvas is drawn so that the content fills its box. */
export function sceneScale(w: number, h: number, content = sceneCanvas, largest = 2.2): number {
  if (!(w > 0 && h > 0)) return 1
  return Math.min(w / content.w, h / content.h, largest)
}

/** The box around points of the canvas. */
export function boundsOf(points: readonly { x: number; y: number }[]): Box {
  const xs = points.map((point) => point.x)
  const ys = points.map((point) => point.y)
  const x = Math.min(...xs)
  const y = Math.min(...ys)
  return { x, y, w: Math.max(...xs) - x, h: Math.max(...ys) - y }
}

/** The view that shows a box of the canvas in its middle. */
export function viewOf({ x, y, w, h }: Box, marginX: number, marginY: number): View {
  return {
    content: { w: w + marginX, h: h + marginY },
    pan: {
      dx: Math.round(sceneCanvas.w / 2 - x - w / 2),
      dy: Math.round(sceneCanvas.h / 2 - y - h / 2),
    },
  }
}

/** The eight corners of a piece of land. */
export function landCorners({ x, y, w, d }: FloorRect): FloorPoint[] {
  return [0, -LAND_HEIGHT].flatMap((z) => [
    { x, y, z },
    { x: x + w, y, z },
    { x, y: y + d, z },
    { x: x + w, y: y + d, z },
  ])
}

/** Shows a piece of land and what stands on it. */
export function fitFloorView(
  floor: FloorRect,
  extraPoints: readonly FloorPoint[],
  camera = defaultCamera,
  isTight = false,
): View {
  const land = boundsOf(landCorners(floor).map((point) => projectPoint(point, camera)))
  const extras = extraPoints.map((point) => projectPoint(point, camera))
  const left = Math.min(land.x, ...extras.map(({ x }) => x - 30))
  const right = Math.max(land.x + land.w, ...extras.map(({ x }) => x + 30))
  const top = Math.min(land.y, ...extras.map(({ y }) => y))
  const box = { x: left, y: top, w: right - left, h: land.y + land.h - top }
  return isTight ? viewOf(box, 30, 20) : viewOf(box, 56, 44)
}

export function fitPointsView(
  points: readonly FloorPoint[],
  margins: { x: number; y: number } = { x: 40, y: 36 },
): View {
  return viewOf(boundsOf(points.map((point) => projectPoint(point))), margins.x, margins.y)
}

export function floorPointOnScreen(point: FloorPoint, pan: Pan): ProjectedPoint {
  return projectPoint(point, defaultCamera, pannedFloor(pan))
}

/** The x of the ground that is seen at an x of the canvas. */
export function floorXForScreenX(
  screenX: number,
  { y, z, pan }: { y: number; z: number; pan: Pan },
  [from, to]: readonly [number, number] = [-400, 1200],
): number {
  let low = from
  let high = to
  for (let halvings = 0; halvings < 40; halvings++) {
    const middle = (low + high) / 2
    if (floorPointOnScreen({ x: middle, y, z }, pan).x < screenX) low = middle
    else high = middle
  }
  return (low + high) / 2
}

/** The height above the ground that is seen as high as an upright picture of so many pixels. */
export function depthForScreenHeight(height: number): number {
  return height / Math.sin(radians(defaultCamera.tiltDeg))
}
