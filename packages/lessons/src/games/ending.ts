/*
 * Describes the ending game, in which tunes get endings and a set number of them must come home.
 * The status function is the one judge of a choice, and the solver puts its own answer through it
 * before handing it out. Both the check and the solver work on one level at a time.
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

const levelSchema = s.strictObject({
  tunes: s.array(s.array(degree).min(2).max(6)).min(2).max(4),
  endings: s.array(degree).min(3).max(5),
  home: s.int().min(1).max(3),
})
export type EndingLevel = s.infer<typeof levelSchema>

/** "open" while a tune still lacks its ending. */
export function endingStatus(
  level: EndingLevel,
  chosen: (number | null)[],
): 'open' | 'ok' | 'tooMany' | 'tooFew' {
  // An empty choice is open too; otherwise it would be counted as zero home endings and called
  // tooFew.
  if (chosen.length === 0 || chosen.includes(null)) return 'open'
  const atHome = chosen.filter((ending) => ending !== null && isHomeDegree(ending)).length
  if (atHome === level.home) return 'ok'
  return atHome > level.home ? 'tooMany' : 'tooFew'
}

/**
 * Reports every broken rule of the level without stopping at the first.
 */
function checkLevel(level: EndingLevel, allowed: number[], report: Report) {
  const { tunes, endings, home } = level
  if (outsideLevel(tunes.flat(), allowed)) report('ending ezgi notası basamakta yok')
  if (outsideLevel(endings, allowed)) report('ending son taşı basamakta yok')
  if (hasRepeats(endings)) report('ending endings tekrarsız olmalı')
  // With two tunes home can only be 1, so that at least one tune ends away.
  if (home >= tunes.length) report('ending home ezgi sayısından az olmalı (biri uzakta kalmalı)')
  if (!endings.some(isHomeDegree)) report('ending taşları arasında ev sesi yok')
  if (endings.every(isHomeDegree)) report('ending taşları arasında uzakta biten bir son yok')
}

export const endingGame = game({
  schema: ofLevels('ending', levelSchema),
  minutes: { first: 2, further: 1.5 },
  check: byLevel('turu', checkLevel),
})

/**
 * Gives the first home tunes a home ending and the rest an away one. For home 1, two tunes and
 * endings [1, 3, 5] that is [1, 3]. A missing kind of ending becomes null, so the status is open
 * and no answer comes back.
 */
function wayOfLevel(level: EndingLevel) {
  const home = level.endings.find(isHomeDegree)
  const away = level.endings.find((ending) => !isHomeDegree(ending))
  const chosen = level.tunes.map((_, i) => (i < level.home ? home : away) ?? null)
  return endingStatus(level, chosen) === 'ok' ? chosen : undefined
}

export const endingWay: Way<typeof endingGame> = (game) => throughLevels(game, wayOfLevel)
