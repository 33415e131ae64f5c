/*
 * Defines the three modes of the arrows game and checks their levels. Arrows are relative to the
 * degrees in play: stepClass and tuneArrows measure each move within that list. In read mode the
 * arrows are given and arrowsReadSolution searches for pads that fit; in build and pick mode they
 * are derived from the tune.
 */
import * as z from '../../schema'
import { degree, hasRepeats, isWithin, outsideLevel, type Report } from '../kit'
import { ARROW_KINDS, type ArrowKind, stepClass, tuneArrows } from './steps'

const arrow = z.enum(ARROW_KINDS)
const degrees = z.array(degree).min(3).max(8)

export const arrowsLevelSchema = z.discriminatedUnion('mode', [
  z.strictObject({ mode: z.literal('build'), degrees, tune: z.array(degree).min(4).max(6) }),
  z.strictObject({
    mode: z.literal('read'),
    degrees,
    start: degree,
    arrows: z.array(arrow).min(3).max(6),
  }),
  z.strictObject({
    mode: z.literal('pick'),
    degrees,
    tune: z.array(degree).min(3).max(6),
    wrong: z.array(z.array(arrow).min(2).max(5)).length(2),
  }),
])
export type ArrowsLevel = z.infer<typeof arrowsLevelSchema>

/** Pads that follow the arrows from the start, which comes first; nothing when none do. */
export function arrowsReadSolution(
  start: number,
  arrows: ArrowKind[],
  degrees: number[],
): number[] | undefined {
  let walks = [[start]]
  for (const arrow of arrows) {
    // One walk for each pad reached is enough, because the next arrow depends only on the last
    // pad. With degrees 1 3 5, start 1 and the arrows up, up, down, the walk grows to 1 3 5 3.
    walks = degrees.flatMap((next) => {
      const walk = walks.find((walk) => stepClass(walk[walk.length - 1], next, degrees) === arrow)
      return walk ? [[...walk, next]] : []
    })
  }
  // Once no pad fits an arrow the list stays empty, and this gives undefined.
  return walks[0]
}

export function arrowsReadPlayable(start: number, arrows: ArrowKind[], degrees: number[]): boolean {
  return arrowsReadSolution(start, arrows, degrees) !== undefined
}

export function checkArrowsLevel(level: ArrowsLevel, allowed: number[], report: Report) {
  const { degrees } = level
  if (hasRepeats(degrees)) report('arrows degrees tekrarsız olmalı')
  if (outsideLevel(degrees, allowed)) report('arrows derecesi basamakta yok')
  if (level.mode === 'read') {
    if (!degrees.includes(level.start)) report('arrows start degrees içinde olmalı')
    else if (!arrowsReadPlayable(level.start, level.arrows, degrees))
      report('arrows read okları bu derecelerle çalınamaz')
    return
  }
  // Must come before tuneArrows, which measures the tune over these degrees.
  if (!isWithin(level.tune, degrees)) return report('arrows tune degrees dışında nota içeriyor')
  const arrows = tuneArrows(level.tune, degrees)
  if (level.mode === 'build') {
    if (new Set(arrows).size < 2) report('arrows build ezgisinde en az iki farklı ok olmalı')
    return
  }
  if (level.wrong.some((row) => row.length !== arrows.length))
    report('arrows wrong satırları ezgiyle aynı uzunlukta olmalı')
  // Rows become text such as "up,down", so that separate arrays with the same arrows count as
  // repeats.
  if (hasRepeats([arrows, ...level.wrong].map(String)))
    report('arrows seçenek satırları birbirinden farklı olmalı')
}
