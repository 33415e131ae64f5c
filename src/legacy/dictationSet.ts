import {
  base64UrlEncode,
  type DictationSet,
  MAX_SET_ITEMS,
  parseShareCode,
  utf8Encode,
} from '@tuvo/kiremo'

/** The old list has the form of the first share codes, so it is read as one of them. */
export function legacyDictationSet(value: unknown, title: string): DictationSet | null {
  if (!Array.isArray(value) || value.length === 0) return null
  const set = { v: 1, title, items: value.slice(0, MAX_SET_ITEMS) }
  const read = parseShareCode(`RVD1.${base64UrlEncode(utf8Encode(JSON.stringify(set)))}`)
  return read.ok ? read.value : null
}
