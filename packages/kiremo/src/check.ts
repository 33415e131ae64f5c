import * as z from '@tuvo/theory/zod'
import { wordIssue } from './issues'

/** Real music is nested six deep. What lies far deeper could be read, but not stored. */
const MAX_DEPTH = 64
const MAX_FAULTS = 20

function isTooDeep(value: unknown, levelsLeft = MAX_DEPTH): boolean {
  if (typeof value !== 'object' || value === null) return false
  if (levelsLeft === 0) return true
  return Object.values(value).some((inner) => isTooDeep(inner, levelsLeft - 1))
}

/** Looks at a text before it is parsed: parsing a million brackets would hold up a tablet. */
export function isTextTooDeep(text: string): boolean {
  let levels = 0
  let isQuoted = false
  for (let at = 0; at < text.length && levels <= MAX_DEPTH; at++) {
    const sign = text[at]
    if (sign === '"') isQuoted = !isQuoted
    else if (isQuoted) at += sign === '\\' ? 1 : 0
    else if (sign === '[' || sign === '{') levels++
    else if (sign === ']' || sign === '}') levels--
  }
  return levels > MAX_DEPTH
}

/** A list whose check stops after the first faults: a small file can hold a million of them. */
export function listOf<Item extends z.ZodMiniType>(item: Item, least: number, most: number) {
  return z.pipe(
    z.array(z.unknown()).check(z.minLength(least), z.maxLength(most)),
    z.transform((values: unknown[], { issues }): z.output<Item>[] => {
      const read: z.output<Item>[] = []
      for (const [index, input] of values.entries()) {
        const { data, error } = item.safeParse(input, { error: wordIssue })
        if (!error) read.push(data)
        for (const { message, path } of error?.issues ?? [])
          issues.push({ code: 'custom', message, path: [index, ...path], input })
        if (issues.length >= MAX_FAULTS) break
      }
      return read
    }),
  )
}

export interface ValueIssue {
  path: PropertyKey[]
  message: string
}

export const TOO_DEEP: ValueIssue = { path: ['*'], message: 'çok iç içe' }

/** Checks a value from outside and answers it as the schema gives it, or what is wrong with it. */
export function checkValue<Value>(
  schema: z.ZodMiniType<Value>,
  value: unknown,
): { ok: true; value: Value } | { ok: false; issues: ValueIssue[] } {
  if (isTooDeep(value)) return { ok: false, issues: [TOO_DEEP] }
  const { data, error } = schema.safeParse(value, { error: wordIssue })
  if (!error) return { ok: true, value: data }
  return { ok: false, issues: error.issues.map(({ path, message }) => ({ path, message })) }
}
