/*
 * Describes five games played with gestures and joins them into one family, in which each kind has
 * its own schema and its own check under the same name. The schemas bound single fields; the
 * checks compare fields and the level's degrees. For mirror and glide the check also works out the
 * answer and reports the game when there is none, so a change to those functions changes which
 * games are accepted.
 */
import * as z from '../schema'
import { degree, gameFamily, hasRepeats, isWithin, on, outsideLevel } from './kit'

export const PAINT_DRUMS = ['kick', 'clap', 'shaker'] as const
export const GLIDE_TASKS = ['up', 'down', 'upDown', 'downUp', 'skip'] as const

/**
 * Squares in a paint track when the game gives no steps.
 */
const DEFAULT_TRACK = 8

/**
 * Both bounds are inclusive.
 */
const degrees = (least: number, most: number) => z.array(degree).min(least).max(most)

/**
 * All fields but kind are optional here; the check asks for at least one that sets a task.
 */
const paint = z.strictObject({
  kind: z.literal('paint'),
  steps: z.int().min(4).max(12).optional(),
  pattern: z.pattern(/^[ls]{2,6}$/).optional(),
  count: z.int().min(2).max(6).optional(),
  rest: z.boolean().optional(),
  startOnOne: z.boolean().optional(),
  degree: degree.optional(),
  drum: z.enum(PAINT_DRUMS).optional(),
})

const swell = z.strictObject({
  kind: z.literal('swell'),
  shape: z.enum(['grow', 'fade', 'hill', 'echo']),
  degrees: degrees(3, 8),
  own: z.boolean().optional(),
  len: z.int().min(3).max(6).optional(),
})

/**
 * The axis and the notes of the tune must be among the degrees, which the schema can't express, so
 * the check does it.
 */
const mirror = z.strictObject({
  kind: z.literal('mirror'),
  degrees: degrees(3, 6),
  axis: degree,
  tune: degrees(3, 6),
})

const glide = z.strictObject({
  kind: z.literal('glide'),
  degrees: degrees(3, 8),
  task: z.enum(GLIDE_TASKS),
  from: degree.optional(),
  to: degree.optional(),
})

const conduct = z.strictObject({
  kind: z.literal('conduct'),
  degrees: degrees(5, 8),
  task: z.enum(['accel', 'quiet', 'steady']),
  own: z.boolean().optional(),
  fromLesson: on,
})

export type MirrorGame = z.infer<typeof mirror>
export type GlideGame = z.infer<typeof glide>

/**
 * Sorts a copy, since sort changes its array in place and the game's own order must stay.
 */
function byPitch(degrees: number[]): number[] {
  return [...degrees].sort((a, b) => a - b)
}

/** The tune upside down: a stone above the axis becomes the one as many stones below it. */
export function mirrorTune({
  degrees,
  axis,
  tune,
}: Omit<MirrorGame, 'kind'>): number[] | undefined {
  const stones = byPitch(degrees)
  // Without this a note that isn't a stone would get the place -1 and be mirrored to a wrong
  // stone.
  if (!isWithin([axis, ...tune], stones)) return undefined
  // Works on places, not on degrees, so uneven steps between stones don't matter. With stones 1,
  // 3, 5, 6, 8 and axis 5 at place 2, the note 3 at place 1 goes to place 2 * 2 - 1 = 3, the 6.
  const mirrored = tune.map((note) => stones[2 * stones.indexOf(axis) - stones.indexOf(note)])
  // A place below 0 or past the last stone reads undefined, and one such note spoils the whole
  // tune.
  return mirrored.every(Boolean) ? mirrored : undefined
}

/** The stones the finger slides over, in order; nothing when the task can't be done. */
export function glideRoute(game: Omit<GlideGame, 'kind'>): number[] | undefined {
  const stones = byPitch(game.degrees)
  // Tasks that start downwards swap the default ends: they begin at the highest stone and head for
  // the lowest.
  const startsHigh = game.task === 'down' || game.task === 'downUp'
  const [lowest, highest] = [stones[0], stones[stones.length - 1]]
  const from = stones.indexOf(game.from ?? (startsHigh ? highest : lowest))
  const to = stones.indexOf(game.to ?? (startsHigh ? lowest : highest))
  // A place of -1 means that from or to isn't a stone. The two ends must also differ and lie in
  // the direction of the task.
  if (from < 0 || to < 0 || (startsHigh ? from <= to : from >= to)) return undefined
  // The end of slice is exclusive, hence the + 1 to keep the farther stone.
  const stretch = stones.slice(Math.min(from, to), Math.max(from, to) + 1)
  // The stretch is a fresh array from slice, so turning it round leaves the stones as they were.
  if (startsHigh) stretch.reverse()
  // Every second stone reaches the last one only in an odd stretch: 1, 2, 3, 4 would stop at 3 and
  // miss the 4.
  if (game.task === 'skip' && stretch.length % 2 === 0) return undefined
  const way = game.task === 'skip' ? stretch.filter((_, i) => i % 2 === 0) : stretch
  const isRoundTrip = game.task === 'upDown' || game.task === 'downUp'
  // The way back leaves out the turning stone so it isn't played twice: 1, 3, 5 is followed by 3,
  // 1.
  const route = isRoundTrip ? [...way, ...way.slice(0, -1).reverse()] : way
  // Skipping over three stones touches just two, so a skip needs at least five.
  return route.length < 3 ? undefined : route
}

/**
 * A long letter takes two squares and a short one takes one, so lsl needs 5.
 */
function paintPatternSquares(pattern: string): number {
  return [...pattern].reduce((squares, letter) => squares + (letter === 'l' ? 2 : 1), 0)
}

export const gestureFamily = gameFamily([paint, swell, mirror, glide, conduct], {
  paint({ steps = DEFAULT_TRACK, pattern, count, rest, startOnOne, degree }, { allowed, report }) {
    // The rest needs a square of its own, which leaves 7 of the default 8 for the pattern or
    // count.
    const room = rest ? steps - 1 : steps
    if (!pattern && !count && !rest && !startOnOne)
      report('paint için pattern, count, rest ya da startOnOne gerekir')
    if (pattern && paintPatternSquares(pattern) > room)
      report('paint pattern steps karesine sığmıyor')
    // The count is compared with the number of letters, not of squares: lsl goes with 3.
    if (pattern && count && count !== pattern.length)
      report('paint count pattern uzunluğuyla aynı olmalı')
    if (count && count > room) report('paint count (ve rest) steps karesine sığmıyor')
    if (outsideLevel([degree], allowed)) report('paint derecesi basamakta yok')
  },

  swell({ degrees, own, len }, { allowed, report }) {
    if (outsideLevel(degrees, allowed)) report('swell derecesi basamakta yok')
    // Repeated degrees are fine as long as own isn't set.
    if (own && hasRepeats(degrees)) report('swell own için degrees tekrarsız olmalı')
    if (own && degrees.length < 3) report('swell own için en az 3 taş gerekir')
    if (len && !own) report('swell len yalnız own ile anlamlı')
  },

  mirror(game, { allowed, report }) {
    const { degrees, axis, tune } = game
    if (hasRepeats(degrees)) report('mirror degrees tekrarsız olmalı')
    if (outsideLevel([...degrees, axis, ...tune], allowed)) report('mirror derecesi basamakta yok')
    if (!degrees.includes(axis)) report('mirror axis degrees içinde olmalı')
    if (!isWithin(tune, degrees)) report('mirror tune degrees içinde olmalı')
    if (tune.every((note) => note === axis)) report('mirror tune axis dışında bir nota içermeli')
    // Comes along with the messages above when the axis or a note isn't a stone, since there is no
    // mirrored tune then either.
    if (!mirrorTune(game)) report('mirror aynası degrees dışına taşıyor')
  },

  glide(game, { allowed, report }) {
    if (hasRepeats(game.degrees)) report('glide degrees tekrarsız olmalı')
    if (outsideLevel(game.degrees, allowed)) report('glide derecesi basamakta yok')
    if (!glideRoute(game)) report('glide görevi degrees/from/to ile çözülemiyor')
  },

  conduct({ degrees, own, fromLesson }, { allowed, report }) {
    if (outsideLevel(degrees, allowed)) report('conduct derecesi basamakta yok')
    // The schema takes the two fields independently, so their link is kept here.
    if (fromLesson && !own) report('conduct fromLesson yalnız own ile')
  },
})

export const { includes: isGestureGame, check: checkGestureGame } = gestureFamily
