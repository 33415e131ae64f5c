/*
 * Judges the endings chosen for a set of tunes by how many of them come home. The level asks for
 * an exact number, and its check makes sure that both kinds of ending are on offer.
 */
import * as z from '../../schema'
import { degree, hasRepeats, isHomeDegree, outsideLevel, type Report } from '../kit'

export const endingLevelSchema = z.strictObject({
  tunes: z.array(z.array(degree).min(2).max(6)).min(2).max(4),
  endings: z.array(degree).min(3).max(5),
  home: z.int().min(1).max(3),
})
export type EndingLevel = z.infer<typeof endingLevelSchema>

/** "open" while a tune still lacks its ending. */
export function endingStatus(
  level: EndingLevel,
  chosen: (number | null)[],
): 'open' | 'ok' | 'tooMany' | 'tooFew' {
  // No choices at all also count as open, not as too few.
  if (chosen.length === 0 || chosen.includes(null)) return 'open'
  // Both 1 and 8 are home, so choosing 1 and 8 for a goal of one gives "tooMany".
  const atHome = chosen.filter((ending) => ending !== null && isHomeDegree(ending)).length
  if (atHome === level.home) return 'ok'
  return atHome > level.home ? 'tooMany' : 'tooFew'
}

export function checkEndingLevel(level: EndingLevel, allowed: number[], report: Report) {
  const { tunes, endings, home } = level
  if (outsideLevel(tunes.flat(), allowed)) report('ending ezgi notası basamakta yok')
  if (outsideLevel(endings, allowed)) report('ending son taşı basamakta yok')
  if (hasRepeats(endings)) report('ending endings tekrarsız olmalı')
  // With two tunes, home can only be 1.
  if (home >= tunes.length) report('ending home ezgi sayısından az olmalı (biri uzakta kalmalı)')
  if (!endings.some(isHomeDegree)) report('ending taşları arasında ev sesi yok')
  if (endings.every(isHomeDegree)) report('ending taşları arasında uzakta biten bir son yok')
}
