import { degree, on } from '../games/kit'
import * as s from '../schema'

const count = (least: number, most: number) => s.int().min(least).max(most).optional()

const padCheck = s.strictObject({
  count: s.int().min(1).max(16),
  first: degree.optional(),
  last: degree.optional(),
})

const dictationCheck = s.strictObject({
  rounds: s.int().min(1).max(5),
  minPercent: count(50, 100),
})

const motifRule = s
  .strictObject({
    len: s.enum([3, 4]),
    repeat: count(1, 4),
    up: count(1, 4),
    down: count(1, 4),
  })
  .refine(
    ({ repeat, up, down }) => repeat || up || down,
    'motif en az bir sayı (repeat, up, down) içermeli',
  )

const gridCheck = s
  .strictObject({
    tiles: count(1, 32),
    minTiles: count(1, 32),
    lastDegree: degree.optional(),
    lastNot: degree.optional(),
    lastExact: degree.optional(),
    uses: degree.optional(),
    match: s.array(degree).min(1).max(32).optional(),
    distinct: count(2, 8),
    leap: on,
    maxStep: count(1, 7),
    lens: s.array(s.int().min(1).max(16)).min(1).max(32).optional(),
    long: count(1, 16),
    rest: on,
    starts: s.array(s.int().min(0).max(63)).min(1).max(16).optional(),
    lastLen: count(2, 16),
    motif: motifRule.optional(),
    saved: on,
    fresh: on,
  })
  .refine(
    (check) => Object.keys(check).some((rule) => rule !== 'fresh'),
    'check en az bir koşul içermeli (yalnız fresh olamaz)',
  )

export const packCheckSchema = s.choose((check) => {
  const has = (key: string) => typeof check === 'object' && check !== null && key in check
  if (has('count')) return padCheck
  return has('rounds') ? dictationCheck : gridCheck
})

/** How many taps are judged, and where they begin and end. */
export type PadCheck = s.infer<typeof padCheck>
/** How many dictations the child has to pass. */
export type DictationCheck = s.infer<typeof dictationCheck>
/** What the written tune must be like. */
export type GridCheck = s.infer<typeof gridCheck>
export type PackCheck = PadCheck | DictationCheck | GridCheck

export const isPadCheck = (check: PackCheck): check is PadCheck => 'count' in check
export const isDictationCheck = (check: PackCheck): check is DictationCheck => 'rounds' in check
export const isGridCheck = (check: PackCheck): check is GridCheck =>
  !isPadCheck(check) && !isDictationCheck(check)
