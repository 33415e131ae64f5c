/*
 * Describes levels in three modes built on rows of arrows, and checks that each can be solved. In
 * `read` mode a search looks for pads that follow the arrows; the check and the winning way share
 * it, so they cannot disagree. The other modes start from a tune and derive its arrows.
 */
import * as s from '../schema'
import {
  ARROW_KINDS,
  type ArrowKind,
  asShown,
  byLevel,
  degree,
  game,
  hasRepeats,
  isWithin,
  ofLevels,
  outsideLevel,
  type Report,
  stepClass,
  throughLevels,
  tuneArrows,
  type Way,
} from './kit'

const arrow = s.enum(ARROW_KINDS)
const degrees = s.array(degree).min(3).max(8)

const levelSchema = s.discriminatedUnion('mode', [
  s.strictObject({ mode: s.literal('build'), degrees, tune: s.array(degree).min(4).max(6) }),
  s.strictObject({
    mode: s.literal('read'),
    degrees,
    start: degree,
    arrows: s.array(arrow).min(3).max(6),
  }),
  s.strictObject({
    mode: s.literal('pick'),
    degrees,
    tune: s.array(degree).min(3).max(6),
    wrong: s.array(s.array(arrow).min(2).max(5)).length(2),
  }),
])
export type ArrowsLevel = s.infer<typeof levelSchema>

/** Pads that follow the arrows from the start, which comes first; nothing when none do. */
export function arrowsReadSolution(
  start: number,
  arrows: ArrowKind[],
  degrees: number[],
): number[] | undefined {
  // Holds at most one walk for each pad that can be reached so far.
  let walks = [[start]]
  for (const arrow of arrows) {
    walks = degrees.flatMap((next) => {
      // One walk per pad is enough, because the next arrow depends only on the pad last played.
      // The list therefore never outgrows the degrees, however long the row is.
      const walk = walks.find((walk) => stepClass(walk[walk.length - 1], next, degrees) === arrow)
      return walk ? [[...walk, next]] : []
    })
  }
  // Once an arrow cannot be followed the list stays empty, and this is undefined.
  return walks[0]
}

export function arrowsReadPlayable(start: number, arrows: ArrowKind[], degrees: number[]): boolean {
  return arrowsReadSolution(start, arrows, degrees) !== undefined
}

function checkLevel(level: ArrowsLevel, allowed: number[], report: Report) {
  const { degrees } = level
  if (hasRepeats(degrees)) report('arrows degrees tekrarsız olmalı')
  if (outsideLevel(degrees, allowed)) report('arrows derecesi basamakta yok')
  if (level.mode === 'read') {
    // A start outside the degrees is reported alone, without a search from it.
    if (!degrees.includes(level.start)) report('arrows start degrees içinde olmalı')
    else if (!arrowsReadPlayable(level.start, level.arrows, degrees))
      report('arrows read okları bu derecelerle çalınamaz')
    return
  }
  // Returns early so that arrows are derived only from notes on the given degrees.
  if (!isWithin(level.tune, degrees)) return report('arrows tune degrees dışında nota içeriyor')
  const arrows = tuneArrows(level.tune, degrees)
  if (level.mode === 'build') {
    if (new Set(arrows).size < 2) report('arrows build ezgisinde en az iki farklı ok olmalı')
    return
  }
  // A tune has one arrow fewer than notes: 1, 3, 1 needs wrong rows of two.
  if (level.wrong.some((row) => row.length !== arrows.length))
    report('arrows wrong satırları ezgiyle aynı uzunlukta olmalı')
  // Turned into text, rows are compared by their content; as arrays, two equal rows would count as
  // different.
  if (hasRepeats([arrows, ...level.wrong].map(String)))
    report('arrows seçenek satırları birbirinden farklı olmalı')
}

export const arrowsGame = game({
  schema: ofLevels('arrows', levelSchema),
  minutes: { first: 2.5, further: 1.5 },
  check: byLevel('turu', checkLevel),
})

export const arrowsWay: Way<typeof arrowsGame> = (game) =>
  throughLevels(game, (level: ArrowsLevel) =>
    level.mode === 'read'
      ? arrowsReadSolution(level.start, level.arrows, level.degrees)
      : asShown(),
  )
