import {
  actorHeight,
  depthForScreenHeight,
  type FloorRect,
  fitPointsView,
  landCorners,
  type Size,
  type View,
} from '../../dunya'
import {
  evenNotes,
  type GameSound,
  notesToEvents,
  padWithStarters,
  type TunePoolItem,
} from '../../kit'

const MAX_OLD_PIECES = 6
/** Every note of a tune is two steps long. */
const NOTE_STEPS = 2
const BAR_STEPS = 4

/**
 * What the child can play: all its own tunes, some older pieces, and ready-made ones if these are
 * few.
 */
export function concertPool(pool: readonly TunePoolItem[], count: number): TunePoolItem[] {
  const isOldPiece = ({ kind, source }: TunePoolItem) => kind === 'piece' && source !== 'lesson'
  const oldPieces = pool.filter(isOldPiece).slice(0, MAX_OLD_PIECES)
  const own = pool.filter(
    (item) => item.kind !== 'starter' && (!isOldPiece(item) || oldPieces.includes(item)),
  )
  const starters = pool.filter(({ kind }) => kind === 'starter')
  return padWithStarters(own, starters, count)
}

/** A tune in the concert, with a kick and a shaker in turn where it has a beat. */
export function tuneSounds(notes: readonly number[], stepSec: number, hasBeat = false) {
  const steps = notes.length * NOTE_STEPS
  const melody: GameSound[] = notesToEvents(evenNotes(notes, NOTE_STEPS), stepSec)
  const beat = Array.from({ length: hasBeat ? steps / 2 : 0 }, (_, index): GameSound => {
    const step = index * 2
    return { drum: step % BAR_STEPS ? 'shaker' : 'kick', at: step * stepSec, dur: stepSec }
  })
  return { sounds: [...melody, ...beat], lengthSec: steps * stepSec }
}

/** Whether a stone of a piece sounds at a step; before the first step none does. */
export const lastsAt = ({ step, len }: { step: number; len: number }, now = -1) =>
  step <= now && now < step + len

export const MIDDLE = 310
export const STAGE_ACTOR_SIZE = 70
export const DROP_HEIGHT = 168
const BACK = 105
const DEPTH = 230
const NARROWEST = 540
const ROOM_RATIO = 2.1
const STONE_GAP = 8

export interface StagePlan extends View {
  floor: FloorRect
  /** Where the backdrop stands, and the stones. */
  backY: number
  stonesY: number
}

/** How much wider the stage is than its smallest, in steps, so that a small change moves nothing. */
export function wideningOf({ w, h }: Size): number {
  const widen = Math.round((w / h / ROOM_RATIO) * 20) / 20
  return Math.min(1.5, Math.max(1, widen))
}

export function planStageWorld(widening = 1): StagePlan {
  const width = Math.round(NARROWEST * widening)
  const floor = { x: MIDDLE - width / 2, y: BACK, w: width, d: DEPTH }
  const front = BACK + DEPTH
  const right = floor.x + width
  const head = depthForScreenHeight(actorHeight(STAGE_ACTOR_SIZE)) + 8
  const view = fitPointsView(
    [
      ...landCorners(floor),
      { x: floor.x, y: BACK, z: DROP_HEIGHT + 26 },
      { x: right, y: BACK, z: DROP_HEIGHT + 26 },
      { x: MIDDLE, y: 190, z: head },
      { x: floor.x + 20, y: front + 50 },
      { x: right - 20, y: front + 50 },
    ],
    { x: 30, y: 24 },
  )
  return { ...view, floor, backY: BACK + 4, stonesY: front - 44 }
}

/** How large the stones are that stand on the stage, and where. */
export function stonePlaces(count: number, stageWidth = NARROWEST): { size: number; xs: number[] } {
  const room = (stageWidth - 90 - (count - 1) * STONE_GAP) / Math.max(1, count)
  const size = Math.min(54, Math.max(24, Math.floor(room)))
  const step = size + STONE_GAP
  const first = MIDDLE - ((count - 1) * step) / 2
  return { size, xs: Array.from({ length: count }, (_, index) => first + index * step) }
}
