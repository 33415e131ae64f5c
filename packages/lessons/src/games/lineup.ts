/*
 * Defines a game whose levels share one set of degrees and each choose one of four disguises, copy
 * by default. The schema limits single fields, and checkLevel then compares the fields of a level
 * with each other. A shift level goes through pickLineupShift, so a shift written in the level and
 * one picked from the list must pass the same test.
 */
import * as s from '../schema'
import {
  asShown,
  byLevel,
  degree,
  game,
  hasRepeats,
  isWithin,
  outsideLevel,
  type Report,
  sameRounds,
  seedUpTo,
  type Trap,
  withLevels,
} from './kit'

export const LINEUP_DISGUISES = ['copy', 'tempo', 'shift', 'near'] as const

const degrees = s.array(degree).min(4).max(8)

const levelSchema = s.strictObject({
  disguise: s.enum(LINEUP_DISGUISES).optional(),
  tune: s.array(degree).min(3).max(8).optional(),
  len: s.int().min(4).max(8).optional(),
  seed: seedUpTo(999_999),
  tempo: s.enum(['fast', 'slow']).optional(),
  shift: s
    .int()
    .min(-7)
    .max(7)
    .refine((shift) => shift !== 0, 'kaydırma 0 olamaz')
    .optional(),
  casefile: s.boolean().optional(),
})
/**
 * degrees and plays are not part of a level's own schema; they come from the game and are added
 * here because checkLevel reads each level with the game's degrees in it.
 */
export type LineupLevel = s.infer<typeof levelSchema> & { degrees: number[]; plays?: 1 | 2 }

/**
 * The order is a preference: the first usable entry wins, so 2 is taken before 1 even when both
 * would do.
 */
const SHIFTS = [2, 3, -2, -3, 4, -4, 1, -1, 5, -5, 6, -6, 7, -7]

/** How far the suspect can be moved so that three degrees or more find a place; null if not. */
export function pickLineupShift(degrees: number[], shift?: number): number | null {
  // Counts the degrees whose moved place is also in the set. With 1 to 5 and a shift of -2, the
  // degrees 3, 4 and 5 land on 1, 2 and 3, which is just enough.
  const isUsable = (shift: number) =>
    degrees.filter((degree) => degrees.includes(degree + shift)).length >= 3
  // A given shift is the only candidate, so when it fails the result is null and no other shift
  // takes its place.
  return (shift === undefined ? SHIFTS : [shift]).find(isUsable) ?? null
}

function checkLevel(level: LineupLevel, allowed: number[], report: Report) {
  const { degrees, disguise = 'copy', tune, len } = level
  if (hasRepeats(degrees)) report('degrees tekrarsız olmalı')
  if (outsideLevel(degrees, allowed)) report('derece basamakta yok')
  if (tune && !isWithin(tune, degrees)) report('tune degrees içinde olmalı')
  if (tune && new Set(tune).size < 3) report('tune en az 3 farklı derece içermeli')
  if (tune && len && len !== tune.length) report('len tune uzunluğuyla aynı olmalı')
  // The schema refuses a shift of 0, so a truthy test is enough to tell whether one was given.
  if (level.shift && disguise !== 'shift') report('shift yalnız disguise "shift" ile')
  if (level.tempo && disguise !== 'tempo') report('tempo yalnız disguise "tempo" ile')
  if (disguise === 'shift') {
    // The tune below is tested with this very shift, so the order of the list also decides which
    // tunes pass when the level names none.
    const shift = pickLineupShift(degrees, level.shift)
    if (shift === null) report('shift için degrees içinde en az 3 kaydırılabilir derece gerekir')
    else if (
      tune &&
      !isWithin(
        tune.map((degree) => degree + shift),
        degrees,
      )
    )
      report('tune kaydırılınca degrees dışına çıkıyor')
  }
  // The schema's minimum of 4 counts repeats, so 1, 1, 2, 3 gets through there and is caught here.
  if (new Set(degrees).size < 4) report('en az 4 farklı derece gerekir')
}

export const lineupGame = game({
  schema: withLevels('lineup', levelSchema).extend({ degrees, plays: s.enum([1, 2]).optional() }),
  minutes: { first: 1.5, further: 1 },
  check: byLevel('seviye', checkLevel),
})

export const lineupWay = asShown

export const lineupTrap: Trap<typeof lineupGame> = sameRounds
