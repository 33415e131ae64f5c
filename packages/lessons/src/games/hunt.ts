/*
 * Finds where a short motif recurs in a tune, judges taps against those places and refuses levels
 * whose places break the rules of their mode. Places are indexes into the tune; they become
 * milliseconds when multiplied by the length of a note. One matcher yields both the copies to
 * catch and the near copies, checkLevel reports on the two lists, and judgeHuntTaps takes them as
 * time spans and leaves its counts for huntPassed to weigh. huntWay runs the same judge over a
 * level's own copies to show that it can be won.
 */
import * as s from '../schema'
import {
  byLevel,
  degree,
  game,
  ofLevels,
  on,
  outsideLevel,
  type Report,
  throughLevels,
  type Way,
} from './kit'

export const HUNT_MIN_HIT = 0.75
export const HUNT_MAX_FALSE = 1

const levelSchema = s.strictObject({
  motif: s.array(degree).min(3).max(4),
  tune: s.array(degree).min(8).max(16),
  match: s.enum(['exact', 'moved', 'near']),
  minHit: s.number().min(0.5).max(1).optional(),
  maxFalse: s.int().min(0).max(3).optional(),
  windowMs: s.int().min(100).max(900).optional(),
  noteMs: s.int().min(300).max(1200).optional(),
  blind: on,
})
export type HuntLevel = s.infer<typeof levelSchema>

/** The time a copy sounds; a tap may fall a little before or after it. */
export interface TapWindow {
  startMs: number
  endMs: number
}

export interface HuntTapResult {
  /** One flag per copy. */
  hit: boolean[]
  hits: number
  falseTaps: number
  trapTaps: number
}

/** Whether the motif lies in the tune at the index; moved: at any height. */
function motifAt(tune: number[], motif: number[], index: number, moved: boolean): boolean {
  // The first note sets the height: motif 1, 3, 2 against 3, 5, 4 gives an offset of 2, and the
  // other notes must keep it.
  const offset = moved ? tune[index] - motif[0] : 0
  // Past the end of the tune the entry is undefined and equals no number, so a copy that is cut
  // off doesn't match.
  return motif.every((degree, i) => tune[index + i] === degree + offset)
}

function placesOf({ tune, motif }: HuntLevel, moved: boolean): number[] {
  return [...tune.keys()].filter((index) => motifAt(tune, motif, index, moved))
}

/** Where the copies to catch begin. */
export function huntTargets(level: HuntLevel): number[] {
  return placesOf(level, level.match !== 'exact')
}

/** Where near copies begin: all of the motif but its last note. */
export function huntTraps(level: HuntLevel): number[] {
  const { tune, motif } = level
  const copies = huntTargets(level)
  // The shortened motif also matches at every real copy and may match too close to the end, so
  // both are filtered out. In 1, 3, 2, 8, 8, 1, 3, 5 the start 1, 3 at any height is found at 0, 5
  // and 6; 0 is a copy, 6 leaves no room for three notes, and 5 remains.
  return placesOf({ ...level, motif: motif.slice(0, -1) }, level.match !== 'exact').filter(
    (index) => index + motif.length <= tune.length && !copies.includes(index),
  )
}

export function judgeHuntTaps(
  targets: TapWindow[],
  traps: TapWindow[],
  taps: number[],
  window: number,
): HuntTapResult {
  const hit = targets.map(() => false)
  const result = { hit, hits: 0, falseTaps: 0, trapTaps: 0 }
  const holds = (tap: number) => (span: TapWindow) =>
    span.startMs - window <= tap && tap <= span.endMs + window
  // Taps are taken in order of time on a copy of the list, so the caller's array stays as it is.
  for (const tap of [...taps].sort((a, b) => a - b)) {
    // A copy can be caught once. Where the windows of two copies overlap, the tap goes to the
    // first one in the list that is still open.
    const caught = targets.findIndex((target, i) => !hit[i] && holds(tap)(target))
    if (caught >= 0) {
      hit[caught] = true
      result.hits++
    } else {
      result.falseTaps++
      // A tap on a trap counts as a false tap too, so trapTaps is a part of falseTaps and not an
      // addition to it.
      if (traps.some(holds(tap))) result.trapTaps++
    }
  }
  return result
}

export function huntPassed(
  result: HuntTapResult,
  minHit = HUNT_MIN_HIT,
  maxFalse = HUNT_MAX_FALSE,
): boolean {
  const copies = result.hit.length
  // With the default share, three copies must all be caught, since 2 of 3 is 0.67, while 3 of 4 is
  // enough.
  return copies > 0 && result.hits / copies >= minHit && result.falseTaps <= maxFalse
}

function checkLevel(level: HuntLevel, allowed: number[], report: Report) {
  const { motif, tune, match } = level
  const targets = huntTargets(level)
  const traps = huntTraps(level)
  // The search at any height also finds the exact copies, so the difference leaves those that
  // stand higher or lower.
  const moved = placesOf(level, true).length - placesOf(level, false).length
  if (outsideLevel([...motif, ...tune], allowed)) report('derece basamakta yok')
  if (targets.length === 0) report('tunede yakalanacak motif yok')
  if (match === 'exact' && moved > 0) report('exact kipte tunede taşınmış kopya olmaz')
  if (match === 'moved' && moved < 1) report('moved kipte en az bir taşınmış kopya gerekir')
  if (match === 'near' && traps.length === 0) report('near kipte en az bir yakın tuzak gerekir')
  if (match !== 'near' && traps.length > 0) report(`${match} kipte yakın tuzak olmaz (near kipi)`)
  const places = [...targets, ...(match === 'near' ? traps : [])].sort((a, b) => a - b)
  // After the last place the difference is NaN, which is not below anything, so the last one
  // passes.
  if (places.some((place, i) => places[i + 1] - place < motif.length))
    report('kopyalar ve tuzaklar motif uzunluğundan sık olamaz')
}

export const huntGame = game({
  schema: ofLevels('hunt', levelSchema),
  minutes: { first: 2.5, further: 1.5 },
  check: byLevel('tur', checkLevel),
})

/** A tap in the middle of every copy. */
function wayOfLevel(level: HuntLevel) {
  const { motif, noteMs = 450, windowMs = noteMs / 2, minHit, maxFalse } = level
  const copies = huntTargets(level).map((place) => ({
    startMs: place * noteMs,
    endMs: (place + motif.length) * noteMs,
  }))
  const taps = copies.map(({ startMs, endMs }) => (startMs + endMs) / 2)
  // False taps count without any traps, so an empty list doesn't change whether the level is
  // passed.
  return huntPassed(judgeHuntTaps(copies, [], taps, windowMs), minHit, maxFalse) && taps
}

export const huntWay: Way<typeof huntGame> = (game) => throughLevels(game, wayOfLevel)
