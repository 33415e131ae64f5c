import { LEVEL_IDS } from '@tuvo/theory'
import * as z from 'zod/mini'
import { childNameKeysIn } from '../childNames'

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
  notes: z.array(noteSchema).check(z.minLength(1), z.maxLength(MAX_QUESTION_NOTES)),
  scoreLength: z._default(z.boolean(), false),
})

export const dictationSetSchema = z
  .looseObject({
    v: z.literal(2),
    title: z._default(z.string().check(z.maxLength(60)), DEFAULT_SET_TITLE),
    items: z.array(dictationQuestionSchema).check(z.minLength(1), z.maxLength(MAX_SET_ITEMS)),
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
