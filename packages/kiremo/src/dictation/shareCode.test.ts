/*
 * Checks that share codes survive the trip from set to text and back, that codes of the older form
 * are converted, and that each kind of bad input is refused with its own error kind. Valid codes
 * come from encodeShareCode; the others are built by codeOf, which applies no schema and so can
 * wrap values that the encoder would refuse.
 */
import { expect, test } from 'vitest'
import { base64UrlEncode, utf8Decode, utf8Encode } from '../bytes'
import { buildDictationSet, type DictationQuestion } from './set'
import { encodeShareCode, parseShareCode } from './shareCode'

const question: DictationQuestion = {
  level: 'satir',
  scaleId: 'major',
  cycleId: 'c8',
  notes: [{ p: 60, step: 0, len: 2 }],
  scoreLength: true,
}
/**
 * The title needs characters of two, three and four bytes or fewer, and the unknown key colour has
 * to survive the round trip too.
 */
const set = { ...buildDictationSet('Öğle 🎵 dikteleri', [question]), colour: 'kırmızı' }

const codeOf = (prefix: string, value: unknown) =>
  prefix + base64UrlEncode(utf8Encode(JSON.stringify(value)))
const oldItem = { level: 'satir', scale: 'la', cycle: '8', notes: [{ d: 7, s: 2, l: 1 }] }

test('a set comes back as it was sent, however its code was copied', () => {
  const code = encodeShareCode(set)
  expect(code).toMatch(/^RVD2\.[\w-]+$/)
  const lines = code.replace(/.{40}/g, '$&\r\n')
  // The same code in the standard Base64 alphabet; with padding added below, it must still be
  // read.
  const standard = code.replace(/-/g, '+').replace(/_/g, '/')
  for (const copy of [code, `  ${lines}\n`, `${standard}==`])
    expect(parseShareCode(copy)).toEqual({ ok: true, value: set })
})

test('text survives as bytes, also when an emoji was cut in half', () => {
  // The last text ends in half of a surrogate pair. The platform's TextEncoder would turn that
  // into U+FFFD, and the text would not come back the same.
  for (const text of ['ğüşİ', '€', '🎵', 'yarım \ud83c']) {
    expect(utf8Decode(utf8Encode(text))).toBe(text)
  }
  expect([...utf8Encode('a\ud83c')]).toEqual([0x61, 0xed, 0xa0, 0xbc])
  expect(utf8Decode(Uint8Array.of(0x80, 0x61))).toBe('\ufffda')
})

test('a code of the older form is converted', () => {
  // The unknown key student_name is stripped while the old set is read, so it doesn't lead to a
  // refusal as it does in an RVD2 code.
  const code = codeOf('RVD1.', { items: [oldItem], student_name: 'x' })
  const converted = { ...question, scaleId: 'minor', scoreLength: false }
  // Degree 7 counts from zero, so in a scale of seven degrees it is the first degree one octave
  // up, here pitch 81. The missing title becomes the default.
  expect(parseShareCode(code)).toEqual({
    ok: true,
    value: {
      v: 2,
      title: 'Dikte seti',
      items: [{ ...converted, notes: [{ p: 81, step: 2, len: 1 }] }],
    },
  })
})

// Each row passes the stages before the one that refuses it: 'abcd' is valid Base64 but not JSON,
// and 'constructor' must not be found as an inherited property.
test.each([
  ['rvd2.e30', 'prefix', 'Kod RVD2. ya da RVD1. ile başlamalı'],
  ['RVD2.', 'base64', 'Base64 kodu çözülemedi'],
  ['RVD2.abcde', 'base64', 'Base64 kodu çözülemedi'],
  ['RVD2.ab*d', 'base64', 'Base64 kodu çözülemedi'],
  ['RVD2.abcd', 'json', expect.any(String)],
  [codeOf('RVD2.', { ...set, v: 1 }), 'schema', expect.any(String)],
  [
    codeOf('RVD2.', { ...set, student_name: 'x' }),
    'schema',
    'Çocuk adı alanı (student_name) yasaktır',
  ],
  [
    codeOf('RVD1.', { items: [{ ...oldItem, notes: [{ d: 16, s: 0, l: 1 }] }] }),
    'schema',
    'en çok 15 olmalı',
  ],
  [
    codeOf('RVD2.', { ...set, extra: JSON.parse('['.repeat(500) + ']'.repeat(500)) }),
    'schema',
    'çok iç içe',
  ],
  [
    codeOf('RVD1.', { items: [{ ...oldItem, scale: 'constructor' }] }),
    'schema',
    'Bilinmeyen dizi: constructor',
  ],
])('%s is refused: %s', (code, kind, message) => {
  expect(parseShareCode(code)).toEqual({ ok: false, error: { kind, message } })
})

test('endless codes are refused at once', () => {
  // Under the length limit, so it is the decoder that has to refuse this long run of padding.
  expect(parseShareCode(`RVD2.${'='.repeat(200_000)}a`)).toMatchObject({
    error: { kind: 'base64' },
  })
  // Base64 makes 200,000 spaces into some 267,000 characters, over the limit of 250,000, so the
  // length alone refuses the code.
  expect(parseShareCode(codeOf('RVD2.', { ...set, extra: ' '.repeat(200_000) }))).toMatchObject({
    error: { kind: 'schema' },
  })
})
