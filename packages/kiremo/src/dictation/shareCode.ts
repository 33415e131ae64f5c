/*
 * Writes a dictation set as a short-prefixed text code and reads such codes back. Reading goes
 * through prefix, length, Base64, JSON and schema in that order, and the first stage that fails
 * names the error kind. Codes of the older form are checked against their own schema, converted,
 * and then pass the current schema like the rest. Encoding throws on a bad set, while parsing
 * reports a bad code as a result.
 */
import { LEVEL_IDS, pitchOfDegree, resolveScale } from '@tuvo/theory'
import * as z from '@tuvo/theory/zod'
import { base64UrlDecode, base64UrlEncode, utf8Decode, utf8Encode } from '../bytes'
import { checkValue, listOf, type ValueIssue } from '../check'
import { wordIssue } from '../issues'
import {
  type DictationQuestion,
  type DictationSet,
  dictationSetSchema,
  MAX_QUESTION_NOTES,
  MAX_SET_ITEMS,
} from './set'

export type ShareCodeErrorKind = 'prefix' | 'base64' | 'json' | 'schema'

export type ImportResult =
  | { ok: true; value: DictationSet }
  | { ok: false; error: { kind: ShareCodeErrorKind; message: string } }

const PREFIX = 'RVD2.'
/** Teachers still use codes of this older form, which holds degrees instead of pitches. */
const OLD_PREFIX = 'RVD1.'
/** Ten times the longest set, so that no pasted text keeps the page busy. */
const MAX_CODE_LENGTH = 250_000

/**
 * A name that is missing here is passed on as it is, so a scale id may also stand in an old code.
 */
const oldScales = new Map([
  ['do', 'major'],
  ['la', 'minor'],
])
const oldCycles = new Map(['8', '16', '9', '12', '6', '5', '7'].map((name) => [name, `c${name}`]))

/**
 * Degrees count from zero here and run on into the next octave, up to 15.
 */
const oldNote = z.object({
  d: z.int().check(z.gte(0), z.lte(15)),
  s: z.int().check(z.gte(0)),
  l: z.int().check(z.gte(1)),
})
const oldItem = z.object({
  level: z.enum(LEVEL_IDS),
  scale: z.string().check(z.minLength(1)),
  cycle: z.string().check(z.minLength(1)),
  notes: listOf(oldNote, 1, MAX_QUESTION_NOTES),
})
const oldSet = z.object({
  v: z.optional(z.literal(1)),
  title: z.optional(z.string().check(z.maxLength(60))),
  items: listOf(oldItem, 1, MAX_SET_ITEMS),
})

function refuse(kind: ShareCodeErrorKind, message: string): ImportResult {
  return { ok: false, error: { kind, message } }
}

function refuseIssues(issues: ValueIssue[]): ImportResult {
  return refuse('schema', issues.map(({ message }) => message).join('; '))
}

/**
 * An Error with an empty message also falls back to the given text.
 */
function messageOf(failure: unknown, otherwise: string): string {
  return (failure instanceof Error && failure.message) || otherwise
}

function questionFromOld(item: z.infer<typeof oldItem>): DictationQuestion {
  // Throws for an unknown scale; readOldSet catches that and makes it a schema error.
  const scale = resolveScale(oldScales.get(item.scale) ?? item.scale)
  const count = scale.degrees.length
  // Splits the running degree into a degree from 1 and an octave: with seven degrees, d = 9 gives
  // 9 % 7 + 1 = 3 and floor(9 / 7) = 1, the third degree one octave up.
  const notes = item.notes.map(({ d, s, l }) => ({
    p: pitchOfDegree((d % count) + 1, Math.floor(d / count), scale),
    step: s,
    len: l,
  }))
  const cycleId = oldCycles.get(item.cycle) ?? item.cycle
  return { level: item.level, scaleId: scale.id, cycleId, notes, scoreLength: false }
}

function readSet(value: unknown): ImportResult {
  const checked = checkValue(dictationSetSchema, value)
  return checked.ok ? checked : refuseIssues(checked.issues)
}

function readOldSet(value: unknown): ImportResult {
  const checked = checkValue(oldSet, value)
  if (!checked.ok) return refuseIssues(checked.issues)
  const { title, items } = checked.value
  try {
    // An absent title stays undefined here, and the current schema then fills in the default.
    return readSet({ v: 2, title, items: items.map(questionFromOld) })
  } catch (failure) {
    return refuse('schema', messageOf(failure, 'RVD1 dönüştürülemedi'))
  }
}

/** The text by which a teacher gives a set to a class. Fails for a set that its schema refuses. */
export function encodeShareCode(set: DictationSet): string {
  // Parsing first means that defaults are written out and that a set with a forbidden key never
  // becomes a code.
  const checked = dictationSetSchema.parse(set, { error: wordIssue })
  return PREFIX + base64UrlEncode(utf8Encode(JSON.stringify(checked)))
}

export function parseShareCode(text: string): ImportResult {
  const code = text.trim()
  const isOld = code.startsWith(OLD_PREFIX)
  if (!isOld && !code.startsWith(PREFIX))
    return refuse('prefix', 'Kod RVD2. ya da RVD1. ile başlamalı')
  // Must come before decoding, which would otherwise work through the whole text.
  if (code.length > MAX_CODE_LENGTH) return refuse('schema', 'Kod çok uzun')
  // Both prefixes are five characters long, so one slice serves either form.
  const bytes = base64UrlDecode(code.slice(PREFIX.length))
  if (!bytes) return refuse('base64', 'Base64 kodu çözülemedi')
  let value: unknown
  try {
    value = JSON.parse(utf8Decode(bytes))
  } catch (failure) {
    return refuse('json', messageOf(failure, 'JSON okunamadı'))
  }
  // The prefix alone decides which schema reads the value, not the v inside it.
  return isOld ? readOldSet(value) : readSet(value)
}
