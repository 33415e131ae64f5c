/*
 * Takes a text through a row of gates: nesting depth, JSON syntax, format mark, main version and
 * at last the full schema. The first gate that fails decides the kind of error, where too much
 * depth counts as a schema fault. Parsing hands faults back as results, while
 * canonicalizeKiremoFile applies the same schema and throws.
 */
import { checkValue, isTextTooDeep, TOO_DEEP, type ValueIssue } from '../check'
import { wordIssue } from '../issues'
import { kiremoFileSchema } from './rules'
import { FILE_FORMAT, type KiremoFile } from './schema'

export type KiremoParseError =
  | { kind: 'json'; message: string }
  | { kind: 'not-kiremo'; format?: unknown; message: string }
  | { kind: 'too-new'; version: string; message: string }
  | { kind: 'schema'; issues: ValueIssue[]; message: string }

export type KiremoParseResult =
  { ok: true; value: KiremoFile } | { ok: false; error: KiremoParseError }

function failed(error: KiremoParseError): KiremoParseResult {
  return { ok: false, error }
}

function refused(issues: ValueIssue[]): KiremoParseResult {
  // A fault at time, grouping reads "time.grouping: ...", and several are joined by semicolons.
  const message = issues.map((issue) => `${issue.path.join('.')}: ${issue.message}`).join('; ')
  return failed({ kind: 'schema', issues, message })
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

/** Refuses files of a later main version, whatever else they hold. */
function isTooNew(version: unknown): version is string {
  // "1.0.0" gives 1 and is too new. A version that is no text or has another shape ends as 0 or
  // NaN, neither of which is above 0, so it is left for the schema to refuse.
  const main = typeof version === 'string' && /^(\d+)\.\d+\.\d+$/.exec(version)?.[1]
  return Number(main) > 0
}

export function checkKiremoFile(value: unknown): KiremoParseResult {
  const checked = checkValue(kiremoFileSchema, value)
  if (checked.ok) return checked
  return refused(checked.issues)
}

export function parseKiremoJson(text: string): KiremoParseResult {
  // Must run before JSON.parse, so that a text of a million brackets is refused without being
  // built into nested arrays.
  if (isTextTooDeep(text)) return refused([TOO_DEEP])
  let value: unknown
  try {
    value = JSON.parse(text)
  } catch (error) {
    const message = (error instanceof Error && error.message) || 'JSON ayrıştırılamadı'
    return failed({ kind: 'json', message })
  }
  if (!isRecord(value) || value.format !== FILE_FORMAT) {
    const message = `format alanı "${FILE_FORMAT}" olmalı`
    return failed({ kind: 'not-kiremo', ...(isRecord(value) && { format: value.format }), message })
  }
  // The schema would refuse such a version too, but as badly formed, and the reader would not
  // learn that the file is too new.
  if (isTooNew(value.version)) {
    const message = `Desteklenmeyen ana sürüm: ${value.version}`
    return failed({ kind: 'too-new', version: value.version, message })
  }
  return checkKiremoFile(value)
}

/** The file with its defaults filled in and its keys in their fixed order. */
export function canonicalizeKiremoFile(value: unknown): KiremoFile {
  return kiremoFileSchema.parse(value, { error: wordIssue })
}
