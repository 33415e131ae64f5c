/*
 * Recognises and checks the JSON text in which Korvo sends its clips. The schemas build up from
 * note to clip to track to the whole, with limits on numbers and list lengths, and the exported
 * types are inferred from them, so a change to a schema changes the types too. Parsing ends in a
 * result that tells broken JSON from JSON of the wrong shape.
 */
import * as z from '@tuvo/theory/zod'
import { checkValue, listOf } from '../check'

const CLIPS_FORMAT = 'tuvo-korvo-clips'
const BEAT_VALUES = [1, 2, 4, 8, 16]

const wholeFrom = (least: number) => z.int().check(z.gte(least))
const name = z.string().check(z.maxLength(200))

const note = z.object({
  /** A MIDI key. */
  pitch: z.int().check(z.gte(0), z.lte(127)),
  /** Counted from the start of the clip. */
  startTick: wholeFrom(0),
  durationTicks: wholeFrom(1),
  velocity: z.number().check(z.gte(0), z.lte(1)),
})

const clip = z.object({
  name: z.optional(name),
  startTick: wholeFrom(0),
  lengthTicks: wholeFrom(1),
  notes: listOf(note, 0, 20_000),
})

const track = z.object({
  name,
  clips: listOf(clip, 1, 512),
})

const meter = z.object({
  num: z.int().check(z.gte(1), z.lte(32)),
  den: z
    .number()
    .check(z.refine((den) => BEAT_VALUES.includes(den), 'ölçü paydası 1, 2, 4, 8 ya da 16 olmalı')),
  /** In beats. */
  groups: listOf(wholeFrom(1), 1, 32),
})

const korvoClips = z.object({
  format: z.literal(CLIPS_FORMAT),
  version: z.literal(1),
  /** Ticks in a quarter note. */
  ppq: wholeFrom(1),
  tempo: z.object({ bpm: z.number().check(z.gte(20), z.lte(400)) }),
  meter,
  tracks: listOf(track, 1, 8),
})

/** Music as the sibling application Korvo sends it. */
export type KorvoClips = z.infer<typeof korvoClips>
export type ClipNote = z.infer<typeof note>

export type ClipsParseResult =
  | { ok: true; value: KorvoClips }
  | { ok: false; error: { kind: 'json' | 'schema'; message: string } }

/**
 * The value is wrapped so that the valid text "null" differs from a text that can't be parsed.
 */
function readJson(text: string): { value: unknown } | null {
  try {
    return { value: JSON.parse(text) }
  } catch {
    return null
  }
}

/** Tells clips from other files; they may still turn out to be damaged. */
export function isKorvoClipsText(text: string): boolean {
  // Unreadable text gives undefined here and fails the typeof test; JSON null passes it, hence the
  // optional access below.
  const value = readJson(text)?.value
  return (
    typeof value === 'object' && (value as { format?: unknown } | null)?.format === CLIPS_FORMAT
  )
}

export function parseKorvoClips(text: string): ClipsParseResult {
  const json = readJson(text)
  if (!json) return { ok: false, error: { kind: 'json', message: 'yük JSON değil' } }
  const checked = checkValue(korvoClips, json.value)
  if (checked.ok) return checked
  // Reports the first issue alone; an empty message also falls back to the general one.
  const message = checked.issues[0]?.message || 'yük geçersiz'
  return { ok: false, error: { kind: 'schema', message } }
}
