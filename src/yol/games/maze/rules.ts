import { type DegreeNote, type GameNote, type Random, toGameNote, totalLength } from '@tuvo/lessons'
import {
  actorHeight,
  depthForScreenHeight,
  type FloorRect,
  fitPointsView,
  floorXForScreenX,
  landCorners,
  type Size,
  type Spot,
  sceneScale,
  type View,
} from '../../dunya'
import { type GameConfig, type GameSound, notesToEvents, shuffle } from '../../kit'

type MazeFork = GameConfig<'maze'>['forks'][number]
type Idea = DegreeNote[]

/** A parting of the ways: what each way sounds, and which one is right. */
export interface Fork {
  ideas: Idea[]
  correct: number
}

export function shuffleFork({ target, distractors }: MazeFork, random?: Random): Fork {
  const order = shuffle([target, ...distractors], random)
  return { ideas: order.map(readIdea), correct: order.indexOf(target) }
}

const readIdea = (idea: GameNote[]): Idea => idea.map(toGameNote)

export const targetOf = ({ ideas, correct }: Fork): Idea => ideas[correct]!

/** How Zunu's sound differs from the one that the child took for it. */
export function describeMazeMiss(target: Idea, chosen: Idea) {
  const sumOf = (idea: Idea) => idea.reduce((sum, { d }) => sum + d, 0)
  const isSingle = target.length === 1 && chosen.length === 1
  if (isSingle && target[0]!.d !== chosen[0]!.d)
    return target[0]!.d < chosen[0]!.d ? 'lower' : 'higher'
  const isAlike = target.length === chosen.length && sumOf(target) === sumOf(chosen)
  const longer = totalLength(target) - totalLength(chosen)
  if (!isAlike || longer === 0) return 'pattern'
  return longer > 0 ? 'longer' : 'shorter'
}

/** Ideas always take the same time, whatever the week's tempo. */
const SQUARE_SEC = 0.4
const SHARE = 0.85
const BETWEEN_SEC = 0.15

/** A short idea as sounds; its notes are tagged with the fork and their places. */
export function ideaSounds(idea: Idea, fork = 0, from = 0): GameSound[] {
  return notesToEvents(idea, SQUARE_SEC, {
    from,
    share: SHARE,
    tag: (index) => `${fork} ${index}`,
  })
}

/** When each idea begins if they sound one after the other. */
export function ideaStarts(ideas: readonly Idea[]): number[] {
  let at = 0
  return ideas.map((idea) => {
    const start = at
    const last = ideaSounds(idea, 0, start).pop()
    at = (last ? last.at + last.dur : start) + BETWEEN_SEC
    return start
  })
}

/** The way that was found, as one tune. */
export function wayTune(ideas: readonly Idea[]): GameSound[] {
  const starts = ideaStarts(ideas)
  return ideas.flatMap((idea, fork) => ideaSounds(idea, fork, starts[fork]))
}

/** The tune begins so long after the last choice, and Zunu a little before it. */
export const TUNE_AFTER_MS = 700
const FIRST_HOP_MS = 400
const HOP_AHEAD_MS = 300

/** How long Zunu waits before each hop of the last walk, so that he lands with each idea. */
export function hopDelays(ideas: readonly Idea[]): number[] {
  const times = ideaStarts(ideas).map((start, index) =>
    index ? TUNE_AFTER_MS + Math.max(0, start * 1000 - HOP_AHEAD_MS) : FIRST_HOP_MS,
  )
  return times.map((time, index) => Math.round(time - (times[index - 1] ?? 0)))
}

export const PAD = { w: 92, d: 60, h: 16 }
export const STATION = { gx: 310, gy: 330, w: 84, d: 60, h: 12 }
export const MAZE_ACTOR_SIZE = 100
const ROW_DEPTH = 70
/** Between the columns of the ways; the styles know it too. */
export const COLUMN_GAP = 12
const WIDEST = 760
const CANVAS_MIDDLE = 353
const PAN_X = 24

export interface MazePlan {
  scale: number
  pan: View['pan']
  floor: FloorRect
  /** The places of the pads: by fork, then by way. */
  pads: Spot[][]
}

/** Lays out a row of pads for each fork, each pad above the buttons of its way. */
export function planMazeWorld(wayCounts: readonly number[], { w, h }: Size): MazePlan {
  const last = STATION.gy - wayCounts.length * ROW_DEPTH
  const top = last - 48
  const depth = STATION.gy + 50 - top
  const head = PAD.h + depthForScreenHeight(actorHeight(MAZE_ACTOR_SIZE)) + 10
  const { content, pan } = fitPointsView(
    [
      ...landCorners({ x: STATION.gx, y: top, w: 0, d: depth }),
      { x: STATION.gx, y: last, z: head },
    ],
    { x: 0, y: 30 },
  )
  const columnOf = (count: number) => (w - (count - 1) * COLUMN_GAP) / count
  const narrowest = columnOf(Math.max(...wayCounts))
  const scale = Math.min(sceneScale(w, h, { w: 1, h: content.h }), narrowest / (PAD.w * 1.35))
  const view = { dx: PAN_X, dy: pan.dy }
  const squeeze = Math.min(1, WIDEST / w)
  const pads = wayCounts.map((count, fork) => {
    const gy = STATION.gy - (fork + 1) * ROW_DEPTH
    return Array.from({ length: count }, (_, way) => {
      const middle = way * (columnOf(count) + COLUMN_GAP) + columnOf(count) / 2 - w / 2
      const x = CANVAS_MIDDLE + (middle * squeeze) / scale
      return { gx: floorXForScreenX(x, { y: gy, z: PAD.h, pan: view }), gy }
    })
  })
  const xs = [STATION.gx, ...pads.flat().map(({ gx }) => gx)]
  const left = Math.min(...xs) - PAD.w / 2 - 20
  const right = Math.max(...xs) + PAD.w / 2 + 20
  return { scale, pan: view, floor: { x: left, y: top, w: right - left, d: depth }, pads }
}
