/*
 * Prints a short motif several times on a canvas of columns, each print moved by one of the
 * level's shifts, and judges the result. The motif is either given or the child's own; once known,
 * it makes the level a StampSheet, which stampFits, stampResult and stampSolution work on. The
 * level checks search for a winning arrangement with the same stampResult that judges a set of
 * placements, so a rule added there reaches both. The way uses that search too, with the pads in
 * place of the allowed degrees.
 */
import * as s from '../schema'
import {
  byLevel,
  degree,
  game,
  hasRepeats,
  isHomeDegree,
  isWithin,
  ofLevels,
  on,
  outsideLevel,
  type Report,
  throughLevels,
  type Way,
} from './kit'

export const OWN_MOTIF_LENGTH = 3

const least = s.int().min(0).max(4).optional()
const ownMotif = s.strictObject({
  from: s.literal('lesson').optional(),
  len: s.enum([3, 4]).optional(),
  degrees: s.array(degree).min(2).max(8).optional(),
})
export type OwnMotif = s.infer<typeof ownMotif>

const levelSchema = s.strictObject({
  motif: s.array(degree).min(3).max(4).optional(),
  own: ownMotif.optional(),
  cols: s.int().min(6).max(12),
  shifts: s.array(s.int().min(-3).max(3)).min(2).max(3),
  count: s.int().min(2).max(5),
  minRepeat: least,
  minUp: least,
  minDown: least,
  endHome: on,
})
export type StampLevel = s.infer<typeof levelSchema>

/** A printed stamp: the column where it begins and how many degrees it is moved. */
export interface StampPlacement {
  start: number
  shift: number
}
export type ShiftKind = 'repeat' | 'up' | 'down'

export function shiftMotif(motif: number[], shift: number): number[] {
  return motif.map((degree) => degree + shift)
}

/**
 * Tests each moved degree against 1 to 8: 6 7 8 moved by 3 gives 9 10 11 and does not fit.
 */
export function shiftFits(motif: number[], shift: number): boolean {
  return shiftMotif(motif, shift).every((degree) => degree >= 1 && degree <= 8)
}

export function shiftKind(shift: number): ShiftKind {
  if (shift === 0) return 'repeat'
  return shift > 0 ? 'up' : 'down'
}

export function countShiftKinds(placements: StampPlacement[]): Record<ShiftKind, number> {
  const counts = { repeat: 0, up: 0, down: 0 }
  for (const { shift } of placements) counts[shiftKind(shift)]++
  return counts
}

/** A level whose motif is known: the given one, or the one that the child wrote. */
export type StampSheet = StampLevel & { motif: number[] }

/**
 * The end column is exclusive, so stamps may touch: length 3 at column 0 ends at 3, where the next
 * may start.
 */
export function stampFits(sheet: StampSheet, placements: StampPlacement[], column: number) {
  const length = sheet.motif.length
  if (column < 0 || column + length > sheet.cols) return false
  return placements.every(({ start }) => column + length <= start || start + length <= column)
}

export function stampResult(
  sheet: StampSheet,
  placements: StampPlacement[],
): 'count' | ShiftKind | 'home' | 'ok' {
  const { repeat, up, down } = countShiftKinds(placements)
  // The count comes first because the reduce below has no starting value and would throw on an
  // empty list; the schema keeps count at 2 or more.
  if (placements.length !== sheet.count) return 'count'
  if (repeat < (sheet.minRepeat ?? 0)) return 'repeat'
  if (up < (sheet.minUp ?? 0)) return 'up'
  if (down < (sheet.minDown ?? 0)) return 'down'
  // The ending belongs to the rightmost stamp, not to the last one printed: start 6 beats start 3
  // whatever their order in the list.
  const last = placements.reduce((a, b) => (b.start > a.start ? b : a))
  const ending = sheet.motif[sheet.motif.length - 1] + last.shift
  return sheet.endHome && !isHomeDegree(ending) ? 'home' : 'ok'
}

/** Stamps laid side by side from the left that meet the rules; nothing when none do. */
export function stampSolution(sheet: StampSheet): StampPlacement[] | undefined {
  const { motif, count, cols } = sheet
  if (count * motif.length > cols) return undefined
  const shifts = sheet.shifts.filter((shift) => shiftFits(motif, shift))
  // Builds every row of fitting shifts, at most 3 to the power 5 = 243 under the schema, and takes
  // the first that stampResult accepts. Packing from the left loses nothing, as the rules look at
  // shifts and order, not at gaps. For 3 2 1 with shifts 0 and 2, minUp 1 and endHome, 0 0 0 lacks
  // an up and 0 0 2 ends on 3, so 0 2 0 wins.
  let rows: StampPlacement[][] = [[]]
  for (let start = 0; start < count * motif.length; start += motif.length)
    rows = rows.flatMap((row) => shifts.map((shift) => [...row, { start, shift }]))
  return rows.find((row) => stampResult(sheet, row) === 'ok')
}

export function ownMotifLength(own: OwnMotif): number {
  return own.len ?? OWN_MOTIF_LENGTH
}

/** The degrees that the child's own motif can use and still be printed at every height. */
export function ownMotifDegrees(level: StampLevel, allowed?: number[]): number[] {
  // A limit that is left out lets each degree pass. Shifts -2, 0 and 2 leave 3 to 6, since 2 - 2 =
  // 0 and 7 + 2 = 9 fall outside.
  return [1, 2, 3, 4, 5, 6, 7, 8].filter(
    (degree) =>
      (level.own?.degrees?.includes(degree) ?? true) &&
      (allowed?.includes(degree) ?? true) &&
      level.shifts.every((shift) => shiftFits([degree], shift)),
  )
}

/**
 * Length is judged first, then degrees, then the rules, so 'rule' means that the motif passed the
 * first two tests.
 */
export function checkOwnMotif(
  level: StampLevel,
  motif: number[],
  allowed?: number[],
): 'len' | 'degree' | 'rule' | 'ok' {
  if (motif.length !== ownMotifLength(level.own ?? {})) return 'len'
  if (!isWithin(motif, ownMotifDegrees(level, allowed))) return 'degree'
  return stampSolution({ ...level, motif }) ? 'ok' : 'rule'
}

/**
 * A motif of the child's own that wins the level; nothing when none does. Such motifs fit at every
 * height, so only their last degree can matter, and one repeated degree stands for all motifs that
 * end on it.
 */
export function ownMotifSolution(level: StampLevel, allowed: number[]): number[] | undefined {
  return ownMotifDegrees(level, allowed)
    .map((degree) => Array(ownMotifLength(level.own ?? {})).fill(degree))
    .find((motif) => stampSolution({ ...level, motif }))
}

function checkGivenMotif(sheet: StampSheet, allowed: number[], report: Report) {
  const { motif, shifts, count, cols } = sheet
  if (outsideLevel(motif, allowed)) report('motif derecesi basamakta yok')
  for (const shift of shifts) {
    if (!shiftFits(motif, shift)) report(`shift ${shift} motifi 1-8 dışına taşır`)
    else if (outsideLevel(shiftMotif(motif, shift), allowed))
      report(`shift ${shift} basamakta olmayan derece verir`)
  }
  if (count * motif.length > cols) report('count x motif uzunluğu cols değerini aşıyor')
  // Unfit shifts are skipped in the search, so one of them brings this finding only if the
  // remaining ones cannot win; too few columns bring it every time.
  if (!stampSolution(sheet)) report('kural shifts ve cols ile sağlanamıyor')
}

function checkOwnSettings(level: StampLevel, own: OwnMotif, allowed: number[], report: Report) {
  const usable = ownMotifDegrees(level, allowed)
  if (!isWithin(own.degrees ?? [], usable))
    report('own degrees: her shift sonrası 1-8 içinde kalmayan ya da basamakta olmayan derece var')
  if (level.count * ownMotifLength(own) > level.cols) report('count x own len cols değerini aşıyor')
  if (usable.length < 2) report('own için en az iki kullanılabilir derece gerekir')
  else if (!ownMotifSolution(level, allowed)) report('kural hiçbir own motifiyle sağlanamıyor')
}

function checkLevel(level: StampLevel, allowed: number[], report: Report) {
  const { motif, own, shifts, count, minRepeat = 0, minUp = 0, minDown = 0 } = level
  if (motif && own) report('motif ve own birlikte olmaz')
  if (!motif && !own) report('motif ya da own gerekir')
  if (hasRepeats(shifts) || !shifts.includes(0)) report('shifts tekrarsız olmalı ve 0 içermeli')
  if (minRepeat + minUp + minDown > count)
    report('minRepeat + minUp + minDown count değerini aşıyor')
  if (minUp > 0 && !shifts.some((shift) => shift > 0)) report('minUp için yukarı shift gerekir')
  if (minDown > 0 && !shifts.some((shift) => shift < 0)) report('minDown için aşağı shift gerekir')
  // When both are present, the given motif is the one checked, and the settings of own are not
  // looked at.
  if (motif) checkGivenMotif({ ...level, motif }, allowed, report)
  else if (own) checkOwnSettings(level, own, allowed, report)
}

export const stampGame = game({
  schema: ofLevels('stamp', levelSchema),
  minutes: { first: 2.5, further: 1.5 },
  check: byLevel('tur', checkLevel),
})

function wayOfLevel(level: StampLevel, pads: number[]) {
  // The pads limit a motif of the child's own, but a given one is taken as it is.
  const motif = level.motif ?? ownMotifSolution(level, pads)
  return motif && stampSolution({ ...level, motif })
}

export const stampWay: Way<typeof stampGame> = (game, { pads }) =>
  throughLevels(game, (level) => wayOfLevel(level, pads))
