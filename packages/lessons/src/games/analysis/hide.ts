/*
 * Describes a level in which several sounds hide together and reports what keeps it from being
 * played. Task and degrees are optional in the schema but demanded by the check, since a level may
 * take them from the game around it.
 */
import * as z from '../../schema'
import { degree, foldUpperHome, hasRepeats, outsideLevel, type Report, seedUpTo } from '../kit'

/** How far apart sounds must lie to be heard side by side. */
export const HIDE_MIN_GAP = 2
export const HIDE_TASKS = ['which', 'how-many', 'low-high'] as const

export const hideLevelSchema = z.strictObject({
  task: z.enum(HIDE_TASKS).optional(),
  degrees: z.array(degree).min(4).max(8).optional(),
  voices: z.enum([2, 3]).optional(),
  count: z.int().min(1).max(3).optional(),
  find: z.enum(['low', 'high']).optional(),
  seed: seedUpTo(999_999),
})
export type HideLevel = z.infer<typeof hideLevelSchema>

/** The upper home hides as the home, so the two never sound together. */
function differentSounds(degrees: number[]): number[] {
  // Degrees 1, 2, 3, 8 become 1, 2, 3. The scan below relies on the ascending order.
  return [...new Set(degrees.map(foldUpperHome))].sort((a, b) => a - b)
}

export function hideSpreadEnough(degrees: number[], need: number): boolean {
  // Taking the lowest sound first and then each next one that is far enough away finds the largest
  // possible group: 1, 2, 3, 4 gives 1 and 3.
  let voices = 0
  let lastVoice = Number.NEGATIVE_INFINITY
  for (const degree of differentSounds(degrees)) {
    if (degree - lastVoice < HIDE_MIN_GAP) continue
    voices++
    lastVoice = degree
  }
  return voices >= need
}

export function checkHideLevel(level: HideLevel, allowed: number[], report: Report) {
  const { task, degrees, voices = 2, count } = level
  // Without a task or degrees the later checks have nothing to judge, so these two return; the
  // others add up.
  if (!task) return report('task gerekir')
  if (!degrees) return report('degrees gerekir')
  if (hasRepeats(degrees)) report('degrees tekrarsız olmalı')
  if (outsideLevel(degrees, allowed)) report('derece basamakta yok')
  if (count && task !== 'how-many') report('count yalnız how-many ile')
  if (level.find && task !== 'low-high') report('find yalnız low-high ile')
  if (count && count > voices) report('count voices değerini aşamaz')
  // A `how-many` level needs room only for its count, if it has one.
  if (!hideSpreadEnough(degrees, (task === 'how-many' && count) || voices))
    report('degrees içinde birbirinden en az 2 basamak uzak yeterli ses yok')
  if (task === 'which' && differentSounds(degrees).length < voices + 3)
    report('which için degrees en az voices + 3 olmalı (içeride olmayan 3 aday)')
}
