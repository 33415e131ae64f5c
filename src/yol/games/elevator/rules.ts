import type { PitchRow } from '@tuvo/theory'
import {
  actorHeight,
  depthForScreenHeight,
  type FloorRect,
  fitPointsView,
  landCorners,
  type View,
} from '../../dunya'
import { type GameSound, padValue } from '../../kit'

/** The floors of the house, the lowest first: the level's notes. */
export function floorsOfRows(rows: readonly PitchRow[]): number[] {
  return [...new Set(rows.map(padValue))].filter(Boolean).sort((a, b) => a - b)
}

/** The floors that sound on the way; a lift that stays sounds its own. */
export function floorsPassed(from: number, to: number, floors: readonly number[]): number[] {
  if (from === to) return [to]
  const isBetween = (floor: number) =>
    from < to ? floor > from && floor <= to : floor < from && floor >= to
  const passed = floors.filter(isBetween)
  return from < to ? passed : passed.reverse()
}

export type StopVerdict = 'ok' | 'done' | 'higher' | 'lower'

/** Judges the newest stop: right, the last one, or how Zunu's note was. */
export function checkStop(route: readonly number[], stops: readonly number[]): StopVerdict {
  const last = stops.length - 1
  const wanted = route[last]
  if (wanted === undefined) return 'higher'
  if (wanted !== stops[last]) return wanted < stops[last]! ? 'lower' : 'higher'
  return last === route.length - 1 ? 'done' : 'ok'
}

const SONG = { spacing: 0.75, share: 0.85 }
const RIDE = { spacing: 0.26, share: 0.9, arrival: 0.55 }

export const noteTag = (index: number) => `note ${index}`
export const floorTag = (floor: number) => `floor ${floor}`

/** Zunu sings the route. */
export function routeSounds(route: readonly number[]): GameSound[] {
  return route.map((d, index) => ({
    d,
    at: index * SONG.spacing,
    dur: SONG.spacing * SONG.share,
    tag: noteTag(index),
  }))
}

/** The lift rides: each floor sounds as it goes by, the last one longer. */
export function rideSounds(path: readonly number[]): GameSound[] {
  return path.map((d, index) => ({
    d,
    at: index * RIDE.spacing,
    dur: index === path.length - 1 ? RIDE.arrival : RIDE.spacing * RIDE.share,
    tag: floorTag(d),
  }))
}

export function liftMoveMs(floorCount: number): number {
  return Math.min(900, Math.max(260, floorCount * 110))
}

const HOUSE_X = 310
const HOUSE_Y = 220
export const FLOOR = { w: 92, d: 62, h: 16 }
const FLOOR_SPACING = 58
export const CAR = { w: 58, d: 58, h: 9 }
const CAR_X = 408
const POST_GAP = 8
export const LIFT_ACTOR_SIZE = 66

export interface HousePlan extends View {
  ground: FloorRect
  floors: { x: number; y: number; z: number }[]
  car: { x: number; y: number }
  posts: number[]
  /** Where the posts and the roof stand, and how high they begin. */
  wallY: number
  wallHeight: number
}

export function planHouse(floorCount: number): HousePlan {
  const top = Math.max(0, floorCount - 1) * FLOOR_SPACING
  const reach = FLOOR.w / 2 + POST_GAP
  const posts = [HOUSE_X - reach, HOUSE_X + reach, CAR_X + CAR.w / 2 + POST_GAP]
  const [first, , last] = posts as [number, number, number]
  const ground = { x: first - 40, y: 155, w: last - first + 80, d: 136 }
  const wallY = HOUSE_Y - FLOOR.d / 2 - 5
  const wallHeight = top + FLOOR.h + 26
  const head = top + CAR.h + depthForScreenHeight(actorHeight(LIFT_ACTOR_SIZE)) + 12
  const roof = wallHeight + 62
  const view = fitPointsView(
    [
      ...landCorners(ground),
      { x: CAR_X, y: HOUSE_Y, z: head },
      { x: first, y: wallY, z: roof },
      { x: last, y: wallY, z: roof },
    ],
    { x: 24, y: 24 },
  )
  return {
    ...view,
    ground,
    floors: Array.from({ length: floorCount }, (_, index) => ({
      x: HOUSE_X,
      y: HOUSE_Y,
      z: index * FLOOR_SPACING,
    })),
    car: { x: CAR_X, y: HOUSE_Y },
    posts,
    wallY,
    wallHeight,
  }
}
