/*
 * Judges walks over a map of stones joined by edges, and searches for a walk that wins. One
 * function gives the verdict on a walk, and the search calls it for every walk it tries, so the
 * level check and the sample solution follow the same rules as play. A walk is a list of stone
 * indexes with the start stone first, so its number of hops is one less than its length.
 */
import * as s from '../schema'
import {
  byLevel,
  degree,
  game,
  hasRepeats,
  isHomeDegree,
  ofLevels,
  outsideLevel,
  type Report,
  throughLevels,
  type Way,
} from './kit'

/** A walk that has not arrived after this many hops starts again. */
export const NEST_MAX_HOPS = 12

/**
 * An index may go up to 8 because a map has at most nine stones. On a smaller map checkLevel must
 * still compare it with the real number of stones.
 */
const stone = s.int().min(0).max(8)
const percent = s.number().min(0).max(100)
const nestMap = {
  stones: s.array(degree).min(4).max(9),
  edges: s.array(s.pair(stone)).min(3).max(14),
  start: stone,
  pos: s.array(s.pair(percent)).max(9).optional(),
}

/**
 * At most 10 hops can be asked for, which stays below NEST_MAX_HOPS, so that limit never cuts off
 * a steps walk.
 */
const levelSchema = s.discriminatedUnion('goal', [
  s.strictObject({ ...nestMap, goal: s.literal('steps'), n: s.int().min(2).max(10) }),
  s.strictObject({ ...nestMap, goal: s.literal('visit'), k: s.int().min(2).max(6) }),
  s.strictObject({ ...nestMap, goal: s.literal('loop') }),
])
export type NestLevel = s.infer<typeof levelSchema>

/**
 * When reset is false the walk may simply go on from where it is; otherwise it has to start again.
 */
export type NestStatus =
  | { status: 'going' | 'ok' }
  | { status: 'no'; why: 'end' | 'few' | 'long' | 'sameWay'; reset: boolean }

/**
 * Edges work in both directions: the edge [2, 0] makes 0 a neighbour of 2 and 2 a neighbour of 0.
 */
export function nestNeighbours(level: NestLevel, stone: number): number[] {
  return level.edges.flatMap(([a, b]) => (a === stone ? [b] : b === stone ? [a] : []))
}

/**
 * Putting the smaller index first gives both directions one key, so 2 to 0 and 0 to 2 are both
 * "0-2".
 */
export function nestEdgeKey(a: number, b: number): string {
  return `${Math.min(a, b)}-${Math.max(a, b)}`
}

function walkedEdges(path: number[]): string[] {
  return path.slice(1).map((stone, i) => nestEdgeKey(path[i], stone))
}

export function pathRepeatsEdge(path: number[]): boolean {
  const edges = walkedEdges(path)
  return new Set(edges).size < edges.length
}

function visitedStones(path: number[]): number[] {
  return [...new Set(path)].filter((stone) => stone !== path[0])
}

/** The different stones of a walk, its start not counted. */
export function nestVisitCount(path: number[]): number {
  return visitedStones(path).length
}

export function nestPathStatus(level: NestLevel, path: number[]): NestStatus {
  const moves = path.length - 1
  if (moves < 1) return { status: 'going' }
  const last = path[moves]
  const isAtHome = isHomeDegree(level.stones[last] ?? 0)
  // Used only by visit and loop, and only after the winning test could not decide: a loop that
  // closes on hop 12 still wins.
  const tooLong: NestStatus =
    moves >= NEST_MAX_HOPS ? { status: 'no', why: 'long', reset: true } : { status: 'going' }
  switch (level.goal) {
    case 'steps':
      if (moves < level.n) return { status: 'going' }
      return isAtHome ? { status: 'ok' } : { status: 'no', why: 'end', reset: true }
    case 'visit':
      if (!isAtHome) return tooLong
      if (nestVisitCount(path) >= level.k) return { status: 'ok' }
      return { status: 'no', why: 'few', reset: false }
    case 'loop':
      // This must come before the test for arrival. The walk 0 1 0 does end where it began, but it
      // used the edge 0-1 twice.
      if (pathRepeatsEdge(path)) return { status: 'no', why: 'sameWay', reset: true }
      return last === path[0] ? { status: 'ok' } : tooLong
  }
}

/** What decides how a walk can go on: of two walks with the same key one is enough. */
function walkKey(level: NestLevel, path: number[]): string {
  // Steps needs nothing but the place and the hop count, visit also the stones seen, and loop the
  // edges used. The start is left out because all walks of one search share it.
  const seen = { steps: () => [], visit: visitedStones, loop: walkedEdges }[level.goal](path)
  // Sorting makes the order of the visits irrelevant: 0 1 2 3 and 0 2 1 3 get the same key under
  // visit. Past 12 hops the exact length no longer changes a verdict, so longer walks share one
  // value. This keeps the number of keys finite, and with it the search.
  return [path[path.length - 1], Math.min(path.length, NEST_MAX_HOPS + 1), ...seen.sort()].join(' ')
}

/** The shortest walk that wins the level, its start first; nothing when no walk does. */
export function nestSolution(level: NestLevel): number[] | undefined {
  const tried = new Set<string>()
  const walks = [[level.start]]
  // The loop also reaches walks pushed while it runs, so the array works as a queue. Shorter walks
  // come before longer ones, and the first winner is therefore a shortest one.
  for (const walk of walks) {
    const verdict = nestPathStatus(level, walk)
    if (verdict.status === 'ok') return walk
    const key = walkKey(level, walk)
    // Only a no that resets ends a branch. A walk that came home with too few visits is extended
    // further.
    if ((verdict.status === 'no' && verdict.reset) || tried.has(key)) continue
    tried.add(key)
    for (const next of nestNeighbours(level, walk[walk.length - 1])) walks.push([...walk, next])
  }
  return undefined
}

export const nestGoalReachable = (level: NestLevel) => nestSolution(level) !== undefined

function checkLevel(level: NestLevel, allowed: number[], report: Report) {
  const { stones, edges, start, pos } = level
  const isStone = (stone: number) => stone < stones.length
  if (outsideLevel(stones, allowed)) report('nest taşı basamakta yok')
  // The early returns protect what follows: the later steps look up stones by index and would work
  // on a map that makes no sense.
  if (!isStone(start)) return report('nest start taş sayısından büyük')
  if (edges.some(([a, b]) => !isStone(a) || !isStone(b) || a === b))
    return report('nest kenarı geçersiz taşı gösteriyor')
  if (hasRepeats(edges.map(([a, b]) => nestEdgeKey(a, b))))
    return report('nest kenarları tekrarsız olmalı')
  if (pos && pos.length !== stones.length) report('nest pos taş sayısı kadar olmalı')
  if (nestNeighbours(level, start).length === 0) return report('nest başlangıç taşının komşusu yok')
  // The verdict on a loop only compares the last stone with the first, so this is the one place
  // that ties a loop to home.
  if (level.goal === 'loop' && !isHomeDegree(stones[start]))
    report('nest loop için start ev taşı (1 ya da 8) olmalı')
  if (level.goal !== 'loop' && !stones.some(isHomeDegree))
    report('nest taşları arasında ev (1) yok')
  // The search comes last, when start and edges are known to point at real stones.
  if (!nestGoalReachable(level)) report('nest hedefi bu haritada sağlanamaz')
}

export const nestGame = game({
  schema: ofLevels('nest', levelSchema),
  minutes: { first: 2.5, further: 1.5 },
  check: byLevel('turu', checkLevel),
})

export const nestWay: Way<typeof nestGame> = (game) => throughLevels(game, nestSolution)
