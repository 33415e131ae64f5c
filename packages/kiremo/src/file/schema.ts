/*
 * Describes a file field by field, with limits and defaults, and derives the TypeScript types from
 * the same schemas so that the two stay in step. Small helpers make bounded numbers and texts, the
 * parts are built from them, and `fileFields` joins the parts. Loose objects let unknown keys
 * through, and `definedKeys` lets other code tell those from the format's own. Rules between
 * fields are not checked at this stage.
 */
import * as z from '@tuvo/theory/zod'
import { listOf } from '../check'
import { UNTITLED } from '../piece/untitled'

/** What a teacher gives a child in place of a name. */
export const STUDENT_CODE_PATTERN = /^[A-Za-z0-9_-]{1,30}$/

export const FILE_FORMAT = 'tuvo-kiremo'
export const MAX_TRACKS = 8
/**
 * Holds for the events of one track and also for the list of chords.
 */
const MAX_EVENTS = 4096
/**
 * Bounds the length of a cycle, the number of its groups and the strokes of an usul.
 */
const MAX_CYCLE_STEPS = 64

// Fields stand in the order in which a file is written: a checked value is rebuilt in it, with the
// keys that a loose object carries along after its own.

const wholeFrom = (least: number) => z.int().check(z.gte(least))
/**
 * Both ends are allowed, here and in the helpers below.
 */
const wholeWithin = (least: number, most: number) => z.int().check(z.gte(least), z.lte(most))
const numberWithin = (least: number, most: number) => z.number().check(z.gte(least), z.lte(most))
const textUpTo = (length: number) => z.string().check(z.maxLength(length))
const textWithin = (least: number, most: number) =>
  z.string().check(z.minLength(least), z.maxLength(most))

/**
 * A missing title becomes UNTITLED, but an empty one stays empty, since defaults stand in for
 * undefined alone. `created` has no default, so whoever writes a file must supply it.
 */
const meta = z.looseObject({
  title: z._default(textUpTo(60), UNTITLED),
  author_code: z._default(
    z.nullable(
      z
        .string()
        .check(z.regex(STUDENT_CODE_PATTERN, 'author_code yalnız harf, rakam, - ve _ içerebilir')),
    ),
    null,
  ),
  created: z.string().check(z.regex(/^\d{4}-\d{2}-\d{2}$/)),
  license: z._default(z.string(), 'all-rights-reserved'),
  credits: z._default(listOf(z.object({ item: z.string(), source: z.string() }), 0, 256), []),
  ai_declaration: z._default(z.nullable(z.string()), null),
})

/**
 * Start and length are only held to their least values here. Their tie to the cycle is tested by
 * sectionIssues.
 */
const section = z.looseObject({
  name: textWithin(1, 16),
  start: wholeFrom(0),
  length: wholeFrom(1),
  repeat: z.optional(wholeWithin(1, 16)),
})

/**
 * `tempo` is a plain object, so unknown keys inside it are dropped, while unknown keys beside it
 * are kept. The step values 1/12 and 1/24 are valid in a file, though a piece read from one is
 * marked read-only.
 */
const time = z.looseObject({
  step_value: z.enum(['1/4', '1/8', '1/16', '1/12', '1/24']),
  cycle_steps: wholeWithin(1, MAX_CYCLE_STEPS),
  grouping: listOf(wholeFrom(1), 1, MAX_CYCLE_STEPS),
  tempo: z.object({ bpm: numberWithin(20, 400), per: z.enum(['1/4', '1/8', '1/16']) }),
  swing: z._default(numberWithin(0, 1), 0),
  sections: z._default(listOf(section, 0, 256), []),
})

const pitchSystem = z.looseObject({
  type: z.enum(['edo12', 'edo53', 'edo24']),
  tuning_table: z.optional(z.string()),
  ref_pitch: z.optional(z.string()),
  ref_hz: z.optional(z.number().check(z.gt(0))),
})

// The entries are counted before any of their lists is checked: a file may hold a great many.
const fewEntries = z
  .record(z.string(), z.unknown())
  .check(z.refine((record) => Object.keys(record).length <= 64, 'en çok 64 öğe olmalı'))

/**
 * `kind` may be any text, because the catalogue lookup decides later whether the scale is known.
 * The list of degrees must hold five to nine entries, and their order is checked by degreeIssues.
 */
const scale = z.looseObject({
  kind: z.string(),
  id: z.optional(z.string()),
  tonic: z.int(),
  degrees: listOf(z.int(), 5, 9),
  variable: z._default(z.pipe(fewEntries, z.record(z.string(), listOf(z.int(), 0, 64))), {}),
})

/**
 * A plain object, unlike most parts here: unknown keys in an usul or its strokes are not carried
 * along.
 */
const usul = z.object({
  id: z.string(),
  strokes: listOf(
    z.object({ step: wholeFrom(0), stroke: z.enum(['dum', 'tek', 'ka']) }),
    0,
    MAX_CYCLE_STEPS,
  ),
})

/**
 * `p` and `row` are both optional because the track's role decides which one is needed, and an
 * event does not know its role. eventIssues makes up for this.
 */
const event = z.looseObject({
  step: wholeFrom(0),
  len: wholeFrom(1),
  p: z.optional(z.int()),
  row: z.optional(z.string()),
  vel: z._default(wholeWithin(1, 127), 96),
  art: z.optional(listOf(z.string(), 0, 16)),
  lyric: z.optional(textUpTo(40)),
  fine_cents: z.optional(numberWithin(-50, 50)),
  spell: z.optional(textUpTo(8)),
})

/**
 * A track may have no events, but its id needs at least one character.
 */
const track = z.looseObject({
  id: textWithin(1, 16),
  role: z.enum(['melody', 'bass', 'chords', 'drums', 'voice']),
  instrument: z.optional(textUpTo(40)),
  rows: z.optional(listOf(z.string(), 0, 128)),
  events: listOf(event, 0, MAX_EVENTS),
})

/**
 * The version pattern demands 0 as the main number. The entries of `chords` are counted but not
 * looked into, so they pass through as they are.
 */
export const fileFields = z.looseObject({
  format: z.literal(FILE_FORMAT),
  version: z.string().check(z.regex(/^0\.\d+\.\d+$/)),
  meta,
  time,
  pitch_system: pitchSystem,
  scale,
  usul: z.optional(usul),
  tracks: listOf(track, 1, MAX_TRACKS),
  chords: z._default(z.array(z.unknown()).check(z.maxLength(MAX_EVENTS)), []),
})

/**
 * Inferred from the output side, so fields with a default, such as `sections`, are always present
 * in this type.
 */
export type KiremoFile = z.infer<typeof fileFields>
export type KiremoUsul = z.infer<typeof usul>
export type KiremoTrack = z.infer<typeof track>
export type KiremoEvent = z.infer<typeof event>

/** The keys that the format defines, for telling apart what a file carries along. */
export const definedKeys = {
  file: Object.keys(fileFields.shape),
  meta: Object.keys(meta.shape),
  time: Object.keys(time.shape),
  pitchSystem: Object.keys(pitchSystem.shape),
  scale: Object.keys(scale.shape),
  event: Object.keys(event.shape),
}
