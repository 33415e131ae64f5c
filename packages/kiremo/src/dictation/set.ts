/*
 * Defines the shape and limits of a dictation set, and derives the types from the schemas so that
 * the two can't drift apart. The schemas check form only: whether a level offers the scale, or a
 * note fits its cycle, is not tested here.
 */
import { LEVEL_IDS } from '@tuvo/theory'
import * as z from '@tuvo/theory/zod'
import { listOf } from '../check'
import { childNameKeysIn } from '../childNames'
import { wordIssue } from '../issues'

export const MAX_SET_ITEMS = 12
export const MAX_QUESTION_NOTES = 40
export const DEFAULT_SET_TITLE = 'Dikte seti'

const noteSchema = z.object({
  p: z.int(),
  step: z.int().check(z.gte(0)),
  len: z.int().check(z.gte(1)),
})

export const dictationQuestionSchema = z.object({
  level: z.enum(LEVEL_IDS),
  scaleId: z.string().check(z.minLength(1)),
  cycleId: z.string().check(z.minLength(1)),
  notes: listOf(noteSchema, 1, MAX_QUESTION_NOTES),
  scoreLength: z._default(z.boolean(), false),
})

/**
 * Loose, so unknown keys at the top of a set are kept instead of stripped. The check below relies
 * on that to see forbidden keys.
 */
export const dictationSetSchema = z
  .looseObject({
    v: z.literal(2),
    title: z._default(z.string().check(z.maxLength(60)), DEFAULT_SET_TITLE),
    items: listOf(dictationQuestionSchema, 1, MAX_SET_ITEMS),
  })
  .check(({ value, issues }) => {
    for (const key of childNameKeysIn(value)) {
      const message = `Çocuk adı alanı (${key}) yasaktır`
      issues.push({ code: 'custom', path: [key], message, input: value })
    }
  })

/** A note that the child hears and writes. */
export type DictationNote = z.infer<typeof noteSchema>
export type DictationQuestion = z.infer<typeof dictationQuestionSchema>
export type DictationSet = z.infer<typeof dictationSetSchema>

/** Fails without questions, with too many, or with too long a title. */
export function buildDictationSet(title: string, items: readonly DictationQuestion[]) {
  // The schema's default stands in only for a missing title, so a blank one has to be replaced
  // here.
  const set = { v: 2, title: title.trim() || DEFAULT_SET_TITLE, items }
  return dictationSetSchema.parse(set, { error: wordIssue })
}

/** The result line of a set, such as "S1 %80 · S2 — · S3 %100". */
export function formatPercentsSummary(percents: readonly (number | null | undefined)[]): string {
  // Loose equality catches undefined as well as null, while a result of 0 still shows as %0.
  return percents
    .map((percent, index) => `S${index + 1} ${percent == null ? '—' : `%${percent}`}`)
    .join(' · ')
}
