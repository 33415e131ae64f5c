/*
 * Pins down how files are refused and how accepted ones are rewritten. Most tests take a fresh
 * rich file, change one spot, send it through JSON and compare the error that comes back. The rest
 * deal with texts that are no piece file, with sizes and depths beyond the limits, and with the
 * order of keys in a canonical file.
 */
import { describe, expect, it, test } from 'vitest'
import { richFile } from './fixture'
import { canonicalizeKiremoFile, parseKiremoJson } from './read'

type File = ReturnType<typeof richFile>

/**
 * A change may alter the file in place and return nothing, or return a value that is used instead
 * of it. The throw keeps a test from going on with a file that was accepted.
 */
function errorOf(change: (file: File) => unknown): { kind: string; message: string } {
  const file = richFile()
  const result = parseKiremoJson(JSON.stringify(change(file) ?? file))
  if (result.ok) throw new Error('The file was taken')
  return result.error
}

test('texts that are no piece file say what they are', () => {
  expect(parseKiremoJson('{')).toMatchObject({ ok: false, error: { kind: 'json' } })
  const message = 'format alanı "tuvo-kiremo" olmalı'
  // An array is an object to `typeof`, yet it must be refused, and without a `format` in the
  // error.
  expect(errorOf(() => [])).toEqual({ kind: 'not-kiremo', message })
  expect(errorOf(() => ({ format: 7 }))).toEqual({ kind: 'not-kiremo', format: 7, message })
  // The version is judged before the other fields, so this nearly empty file is called too new
  // instead of getting a list of missing fields.
  expect(errorOf(() => ({ format: 'tuvo-kiremo', version: '1.0.0' }))).toEqual({
    kind: 'too-new',
    version: '1.0.0',
    message: 'Desteklenmeyen ana sürüm: 1.0.0',
  })
})

test('a million brackets are refused unread, but a title may be full of them', () => {
  const brackets = '['.repeat(1_000_000)
  const refused = { ok: false, error: { kind: 'schema', message: '*: çok iç içe' } }
  expect(parseKiremoJson(brackets)).toMatchObject(refused)
  const file = richFile()
  // The four signs in front are a quote, two backslashes and a quote, and 56 brackets follow,
  // which makes 60, the most a title may hold. The depth count has to follow escapes to know that
  // these brackets are still inside the string.
  file.meta.title = `"\\\\"${'[{'.repeat(28)}`
  expect(parseKiremoJson(JSON.stringify(file))).toMatchObject({ ok: true })
})

describe('a rule that is broken', () => {
  // `void` makes the change return undefined, so errorOf goes on with the altered file.
  const set = (target: object, change: object) => void Object.assign(target, change)

  // The message is compared as a whole, so a change may break one rule only. An empty `row` counts
  // as missing, a `name` on the file itself is told under `meta`, and both shifts of a step are
  // reported at `len`.
  it.each<[string, (file: File) => unknown]>([
    ['version: beklenen biçimde değil', (file) => set(file, { version: '1.0' })],
    ['meta.created: eksik', (file) => set(file.meta, { created: undefined })],
    ['meta.title: en çok 60 karakter olmalı', (file) => set(file.meta, { title: 'ş'.repeat(61) })],
    [
      'meta.author_code: author_code yalnız harf, rakam, - ve _ içerebilir',
      (file) => set(file.meta, { author_code: 'Ayşe' }),
    ],
    [
      'meta.firstName: Çocuk adı alanı (firstName) yasaktır; yalnız author_code kullanılır',
      (file) => set(file.meta, { firstName: 'x' }),
    ],
    [
      'meta.name: Çocuk adı alanı (name) yasaktır; yalnız author_code kullanılır',
      (file) => set(file, { name: 'x' }),
    ],
    [
      'time.grouping: grouping toplamı cycle_steps olmalı',
      (file) => set(file.time, { grouping: [4] }),
    ],
    [
      'scale.degrees: scale.degrees artan sırada olmalı',
      (file) => set(file.scale, { degrees: [0, 2, 2, 5, 7] }),
    ],
    [
      'time.sections.1: bölüm start = i * cycle_steps ve length = cycle_steps olmalı',
      (file) => set(file.time.sections[1]!, { start: 16 }),
    ],
    [
      'tracks.0.events.0.row: drums izinde row zorunludur',
      (file) => set(file.tracks[0]!.events[0]!, { row: '' }),
    ],
    [
      'tracks.2.events.0.p: melodik izde p (perde) zorunludur',
      (file) => set(file.tracks[2]!.events[0]!, { p: undefined }),
    ],
    [
      'tracks.2.events.0.len: olay step + len döngü ya da parça sınırını aşamaz',
      (file) => set(file.tracks[2]!.events[0]!, { step: 9 }),
    ],
    [
      'tracks.2.events.0.len: olay step + len döngü ya da parça sınırını aşamaz',
      (file) => set(file.tracks[2]!.events[0]!, { step: 24 }),
    ],
    [
      // The rules across fields wait until each field has passed.
      'time.cycle_steps: en çok 64 olmalı',
      (file) => set(file.time, { cycle_steps: 65, grouping: [1] }),
    ],
  ])('says %s', (message, change) => {
    expect(errorOf(change)).toMatchObject({ kind: 'schema', message })
  })
})

const nested = (depth: number) => JSON.parse('['.repeat(depth) + ']'.repeat(depth))
/**
 * As JSON this takes about 1.6 million characters, two for each zero, which is still below
 * MAX_FILE_TEXT. The length limit alone would not stop such a file.
 */
const many = (value: unknown) => Array(800_000).fill(value)

// The first entry serves as test name and as the end of the expected path. `credits` and
// `sections` get their parent in front, the others stand alone.
test.each<[string, string, (file: File) => unknown]>([
  ['credits', 'en çok 256 öğe olmalı', (file) => Object.assign(file.meta, { credits: many(0) })],
  ['sections', 'en çok 256 öğe olmalı', (file) => Object.assign(file.time, { sections: many(0) })],
  ['chords', 'en çok 4096 öğe olmalı', (file) => Object.assign(file, { chords: many(0) })],
  ['*', 'çok iç içe', (file) => Object.assign(file, { chords: nested(1000) })],
  ['*', 'çok iç içe', (file) => Object.assign(file.meta, { mood: nested(100) })],
])('a small file that holds too much is refused at once: %s', (name, message, change) => {
  const error = errorOf((file) => void change(file))
  expect(error.kind).toBe('schema')
  expect(error.message).toBe(
    `${{ credits: 'meta.', sections: 'time.' }[name] ?? ''}${name}: ${message}`,
  )
})

test('of a list full of faults only the first are told', () => {
  // Sixteen numbers where texts belong, in 4096 events, make 65,536 faults, of which 32 may be
  // told.
  const events = Array(4096).fill({ step: 0, len: 1, art: Array(16).fill(0) })
  const error = errorOf((file) => void Object.assign(file.tracks[1]!, { events }))
  expect(error.message.split('; ')).toHaveLength(32)
})

test('a file is written with its own keys in their order, then those it carries', () => {
  // The top-level keys are reversed first, so the order found below must come from the schema and
  // not from the input. `colour` and `glow` are not keys of the format and therefore come last.
  const shuffled = Object.fromEntries(Object.entries(richFile()).reverse())
  const file = canonicalizeKiremoFile(shuffled)
  expect(Object.keys(file).join(' ')).toBe(
    'format version meta time pitch_system scale tracks chords colour',
  )
  expect(Object.keys(file.tracks[1]!.events[0]!).join(' ')).toBe('step len p vel glow')
  expect(file.time.tempo).toEqual({ bpm: 90, per: '1/4' })
  expect(file.meta).toMatchObject({ license: 'all-rights-reserved', mood: 'calm' })
  expect(() => canonicalizeKiremoFile({})).toThrow()
})
