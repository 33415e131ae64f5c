import {
  type TrainLevel,
  trainLength,
  WAGON_LENGTHS,
  type WagonKind,
  wagonsLeft,
} from '@tuvo/lessons'
import {
  actorHeight,
  type Box,
  boundsOf,
  depthForScreenHeight,
  type FloorRect,
  fitPointsView,
  floorPointOnScreen,
  landCorners,
  type Size,
  sceneScale,
  type View,
} from '../../dunya'
import type { GameSound } from '../../kit'

const LEAST_STEP_SEC = 0.12
const SOUNDING_SHARE = 0.9
const LEAST_ROLL_MS = 1200

export const trainDegree = ({ degree = 1 }: TrainLevel) => degree
export const trainStepSec = (stepSec: number) => Math.max(LEAST_STEP_SEC, stepSec)

/** Where each wagon begins on the track, in steps. */
export function wagonOffsets(wagons: readonly WagonKind[]): number[] {
  return wagons.map((_, index) => trainLength(wagons.slice(0, index)))
}

/** The rhythm of a train: a note for each wagon but the empty ones. Its tags are their places. */
export function wagonEvents(
  wagons: readonly WagonKind[],
  degree: number,
  stepSec: number,
): GameSound[] {
  const offsets = wagonOffsets(wagons)
  return wagons.flatMap((kind, index) => {
    if (kind === 'rest') return []
    const dur = WAGON_LENGTHS[kind] * stepSec * SOUNDING_SHARE
    return [{ d: degree, at: offsets[index] * stepSec, dur, tag: index }]
  })
}

/** Why a wagon can't be added; nothing when it can. */
export function wagonRefusal(
  level: TrainLevel,
  wagons: WagonKind[],
  kind: WagonKind,
): 'room' | 'stock' | undefined {
  if (trainLength([...wagons, kind]) > level.track) return 'room'
  return wagonsLeft(level, wagons, kind) > 0 ? undefined : 'stock'
}

/** How long a train rolls while its rhythm sounds. */
export function rollMsOf(lengthSec: number): number {
  return Math.max(LEAST_ROLL_MS, Math.round(lengthSec * 1000))
}

/** One step of the track, as wide as it is drawn before scaling. */
export const STEP = 64
export const WAGON_DEPTH = 46
export const RAIL_Y = 230
export const BED_HEIGHT = 4
export const PLATFORM_HEIGHT = 14
export const TRAIN_ACTOR_SIZE = 58
/** How far the train rolls. */
export const ROLL = 72

const ENGINE = 56
const BEFORE_TRACK = 26
const LEAST_TOUCH = 56
const WAGON_TOP = 22

export interface TrainPlan extends View {
  /** Where the first step of the track begins. */
  start: number
  trackLength: number
  railLength: number
  floor: FloorRect
  station: { x: number; y: number }
}

export function planTrainWorld(track: number): TrainPlan {
  const trackLength = track * STEP
  const railLength = trackLength + ENGINE + BEFORE_TRACK + ROLL
  const start = 310 - railLength / 2
  const station = { x: start + 34, y: RAIL_Y - WAGON_DEPTH - 30 }
  const back = station.y - 38
  const front = RAIL_Y + WAGON_DEPTH / 2 + 38
  const floor = { x: start - 26, y: back, w: railLength + 36, d: front - back }
  const head = PLATFORM_HEIGHT + depthForScreenHeight(actorHeight(TRAIN_ACTOR_SIZE)) + 12
  const view = fitPointsView([...landCorners(floor), { ...station, z: head }], { x: 24, y: 36 })
  return { ...view, start, trackLength, railLength, floor, station }
}

/** Whether each step of every track is wide enough for a finger. */
export function trainWorldFits(tracks: readonly number[], { w, h }: Size): boolean {
  return tracks.every(
    (track) => STEP * sceneScale(w, h, planTrainWorld(track).content) >= LEAST_TOUCH - 0.5,
  )
}

/** The touch field over a wagon. */
export function wagonHitBox(
  { start, pan }: TrainPlan,
  { offset, length }: { offset: number; length: number },
  scale: number,
): Box {
  const left = start + offset * STEP
  const corners = [left, left + length * STEP].flatMap((x) =>
    [-1, 1].map((side) => ({ x, y: RAIL_Y + (side * WAGON_DEPTH) / 2, z: WAGON_TOP })),
  )
  const seen = boundsOf(corners.map((corner) => floorPointOnScreen(corner, pan)))
  const w = Math.max(seen.w, LEAST_TOUCH / scale)
  const h = Math.max(seen.h, LEAST_TOUCH / scale)
  return { x: seen.x + (seen.w - w) / 2, y: seen.y + (seen.h - h) / 2, w, h }
}
