/*
 * Sets the rules for a game that tells new degrees from known ones, either by sorting single items
 * or by finding the one new note in a tune. Both tasks rest on the same list of positions at which
 * a new degree stands. Degrees are folded before comparing, so the upper home counts as the lower
 * one.
 */
import * as s from '../schema'
import {
  asShown,
  byLevel,
  degree,
  foldUpperHome,
  game,
  outsideLevel,
  phrase,
  type Report,
  withLevels,
} from './kit'

const levelSchema = s.strictObject({
  task: s.enum(['sound', 'hide']).optional(),
  old: s.array(degree).min(1).max(7).optional(),
  fresh: s.array(degree).min(1).max(4).optional(),
  items: s.array(degree).min(2).max(8).optional(),
  tunes: s.array(phrase).min(1).max(5).optional(),
  which: s.boolean().optional(),
})
export type NewcolorLevel = s.infer<typeof levelSchema>

/**
 * These lists apply when a level leaves out old or fresh. Giving only one of them can therefore
 * clash with the other: fresh [5] overlaps the 5 here.
 */
export const DEFAULT_OLD_COLORS = [1, 3, 5]
export const DEFAULT_FRESH_COLORS = [2, 4]

/**
 * Only d is folded, not the list, so the list must name the home degree as 1.
 */
export function isFreshDegree(d: number, fresh: number[]): boolean {
  return fresh.includes(foldUpperHome(d))
}

export function freshPositions(tune: number[], fresh: number[]): number[] {
  return tune.flatMap((d, i) => (isFreshDegree(d, fresh) ? [i] : []))
}

function checkLevel(level: NewcolorLevel, allowed: number[], report: Report) {
  const { task, items, tunes, old = DEFAULT_OLD_COLORS, fresh = DEFAULT_FRESH_COLORS } = level
  // Asks the same folded question about both lists together, so an 8 is known as soon as 1 is
  // listed.
  const isUnknown = (d: number) => !isFreshDegree(d, [...old, ...fresh])
  if (old.some((d) => fresh.includes(d))) report('old ve fresh ortak derece içermez')
  if (outsideLevel([...old, ...fresh], allowed)) report('derece basamakta yok')
  if (task === 'hide') {
    // Without tunes the remaining tests have nothing to read, so this ends the check.
    if (!tunes) return report('hide için tunes gerekir')
    // Exactly one position must be new. For 1 2 8 that is [1]; 1 2 4 gives [1, 2] and is refused.
    if (tunes.some((tune) => freshPositions(tune, fresh).length !== 1))
      report('hide ezgilerinde tam bir yeni renk olmalı')
    if (tunes.flat().some(isUnknown)) report('ezgi notası old/fresh dışında')
  } else if (task === 'sound') {
    if (!items) return report('sound için items gerekir')
    const freshItems = freshPositions(items, fresh).length
    // Neither no new items nor only new items leaves anything to tell apart. Items 1 and 2 give
    // one of two and pass.
    if (freshItems === 0 || freshItems === items.length)
      report('items hem eski hem yeni renk içermeli')
    if (items.some(isUnknown)) report('item old/fresh dışında')
  } else report('task "sound" ya da "hide" olmalı')
}

export const newcolorGame = game({
  schema: withLevels('newcolor', levelSchema),
  minutes: { first: 1.7, further: 1.2 },
  check: byLevel('tur', checkLevel),
})

export const newcolorWay = asShown
