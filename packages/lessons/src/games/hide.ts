/*
 * Describes the hide game, in which sounds play together and the player tells which, how many, or
 * which is lowest or highest. Its check goes level by level and makes sure the degrees hold enough
 * sounds that lie far enough apart. Both counts rest on the same sorted list with the upper home
 * folded into the home.
 */
import * as s from '../schema'
import {
  asShown,
  byLevel,
  byPitch,
  degree,
  foldUpperHome,
  game,
  hasRepeats,
  outsideLevel,
  type Report,
  sameRounds,
  seedUpTo,
  type Trap,
  withLevels,
} from './kit'

/** How far apart sounds must lie to be heard side by side. */
export const HIDE_MIN_GAP = 2
export const HIDE_TASKS = ['which', 'how-many', 'low-high'] as const

const levelSchema = s.strictObject({
  task: s.enum(HIDE_TASKS).optional(),
  degrees: s.array(degree).min(4).max(8).optional(),
  voices: s.enum([2, 3]).optional(),
  count: s.int().min(1).max(3).optional(),
  find: s.enum(['low', 'high']).optional(),
  seed: seedUpTo(999_999),
})
export type HideLevel = s.infer<typeof levelSchema>

/** The upper home counts as the home, so the two never hide together. */
function differentSounds(degrees: number[]): number[] {
  // Folding comes before the Set, so 1 and 8 merge into one sound. The spread count relies on the
  // rising order.
  return byPitch([...new Set(degrees.map(foldUpperHome))])
}

/**
 * Goes up from the lowest sound and takes each one that is far enough from the last taken, which
 * gives the largest possible number.
 */
export function hideSpreadEnough(degrees: number[], need: number): boolean {
  let voices = 0
  // Lets the first sound count whatever its degree.
  let lastVoice = Number.NEGATIVE_INFINITY
  for (const degree of differentSounds(degrees)) {
    // A skipped sound doesn't move lastVoice: in 1, 2, 3 the 2 is passed over and the 3 is
    // measured from the 1.
    if (degree - lastVoice < HIDE_MIN_GAP) continue
    voices++
    lastVoice = degree
  }
  return voices >= need
}

function checkLevel(level: HideLevel, allowed: number[], report: Report) {
  const { task, degrees, voices = 2, count } = level
  if (!task) return report('task gerekir')
  if (!degrees) return report('degrees gerekir')
  if (hasRepeats(degrees)) report('degrees tekrarsız olmalı')
  if (outsideLevel(degrees, allowed)) report('derece basamakta yok')
  if (count && task !== 'how-many') report('count yalnız how-many ile')
  if (level.find && task !== 'low-high') report('find yalnız low-high ile')
  if (count && count > voices) report('count voices değerini aşamaz')
  // A how-many level with a count needs that many sounds; any other needs as many as voices, which
  // is 2 by default.
  if (!hideSpreadEnough(degrees, (task === 'how-many' && count) || voices))
    report('degrees içinde birbirinden en az 2 basamak uzak yeterli ses yok')
  // With two voices, five different sounds are needed: two that play and three that don't.
  if (task === 'which' && differentSounds(degrees).length < voices + 3)
    report('which için degrees en az voices + 3 olmalı (içeride olmayan 3 aday)')
}

export const hideGame = game({
  schema: withLevels('hide', levelSchema),
  minutes: { first: 1.5, further: 1 },
  check: byLevel('seviye', checkLevel),
})

export const hideWay = asShown

export const hideTrap: Trap<typeof hideGame> = sameRounds
