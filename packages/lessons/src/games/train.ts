import * as s from '../schema'
import {
  byLevel,
  degree,
  game,
  ofLevels,
  on,
  outsideLevel,
  type Report,
  throughLevels,
  WAGON_KINDS,
  type WagonKind,
  type Way,
  wagonKind,
} from './kit'

/** In squares of the track; a rest is an empty wagon. */
export const WAGON_LENGTHS: Record<WagonKind, number> = { long: 2, short: 1, rest: 1 }
export const DEFAULT_WAGON_SUPPLY = 8

const supply = s.int().min(0).max(8).optional()

const levelSchema = s.strictObject({
  track: s.int().min(3).max(10),
  supply: s.strictObject({ long: supply, short: supply, rest: supply }).optional(),
  degree: degree.optional(),
  rest: on,
  first: wagonKind.optional(),
  match: s.array(wagonKind).min(2).max(16).optional(),
})
export type TrainLevel = s.infer<typeof levelSchema>

export type TrainStatus =
  | { status: 'no'; why: 'over' | 'match' | 'first' | 'rest' }
  | { status: 'open'; free: number }
  | { status: 'ok' }

export function trainLength(train: WagonKind[]): number {
  return train.reduce((length, kind) => length + WAGON_LENGTHS[kind], 0)
}

export function trainStatus(level: TrainLevel, train: WagonKind[]): TrainStatus {
  const free = level.track - trainLength(train)
  if (free < 0) return { status: 'no', why: 'over' }
  if (free > 0) return { status: 'open', free }
  if (level.match && level.match.join() !== train.join()) return { status: 'no', why: 'match' }
  if (level.first && train[0] !== level.first) return { status: 'no', why: 'first' }
  if (level.rest && !train.includes('rest')) return { status: 'no', why: 'rest' }
  return { status: 'ok' }
}

export function wagonsLeft(level: TrainLevel, train: WagonKind[], kind: WagonKind): number {
  const used = train.filter((wagon) => wagon === kind).length
  return (level.supply?.[kind] ?? DEFAULT_WAGON_SUPPLY) - used
}

export function canAddWagon(level: TrainLevel, train: WagonKind[], kind: WagonKind): boolean {
  return trainLength([...train, kind]) <= level.track && wagonsLeft(level, train, kind) > 0
}

/** A train that wins the level, built on the given one; nothing when the yard has none. */
export function trainSolution(level: TrainLevel, train: WagonKind[] = []): WagonKind[] | undefined {
  const verdict = trainStatus(level, train)
  if (verdict.status === 'ok') return train
  if (verdict.status === 'no') return undefined
  const kinds = level.match ? level.match.slice(train.length, train.length + 1) : WAGON_KINDS
  for (const kind of kinds) {
    const solution = canAddWagon(level, train, kind) && trainSolution(level, [...train, kind])
    if (solution) return solution
  }
  return undefined
}

export const trainSolvable = (level: TrainLevel) => trainSolution(level) !== undefined

function checkLevel(level: TrainLevel, allowed: number[], report: Report) {
  const { match, track } = level
  if (outsideLevel([level.degree ?? 0], allowed)) report('train degree basamakta yok')
  if (match && trainLength(match) !== track) report('train match ray uzunluğuna eşit olmalı')
  if (match?.every((kind) => kind === 'rest')) report('train match yalnız boş vagon olamaz')
  if (!trainSolvable(level)) report('train kuralları bu rayda sağlanamaz')
}

export const trainGame = game({
  schema: ofLevels('train', levelSchema),
  minutes: { first: 2.5, further: 1.5 },
  check: byLevel('turu', checkLevel),
})

export const trainWay: Way<typeof trainGame> = (game) =>
  throughLevels(game, (level) => trainSolution(level))
