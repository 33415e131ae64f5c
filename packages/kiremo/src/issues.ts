/*
 * Words a zod issue as a short Turkish phrase. The code picks the sentence, and the two tables
 * supply type names and units; a type without an entry appears under its own name, a limit without
 * one gets no unit.
 */
import type * as z from '@tuvo/theory/zod'

const kinds: Record<string, string> = {
  string: 'metin',
  number: 'sayı',
  int: 'tam sayı',
  array: 'liste',
  object: 'nesne',
  record: 'nesne',
  boolean: 'evet ya da hayır',
}

const units: Record<string, string> = { string: ' karakter', array: ' öğe' }

/** Teachers and children read these when a file cannot be opened. */
export function wordIssue(issue: z.core.$ZodRawIssue): string {
  switch (issue.code) {
    case 'invalid_type':
      // An absent key arrives as undefined input, so it is reported as missing rather than as a
      // wrong type.
      if (issue.input === undefined) return 'eksik'
      return `${kinds[issue.expected] ?? issue.expected} olmalı`
    case 'invalid_value':
      if (issue.input === undefined) return 'eksik'
      return `şunlardan biri olmalı: ${issue.values.map(String).join(', ')}`
    case 'too_big':
      return `en çok ${issue.maximum}${units[issue.origin] ?? ''} olmalı`
    case 'too_small':
      return `en az ${issue.minimum}${units[issue.origin] ?? ''} olmalı`
    case 'invalid_format':
      return 'beklenen biçimde değil'
    default:
      return 'geçersiz değer'
  }
}
