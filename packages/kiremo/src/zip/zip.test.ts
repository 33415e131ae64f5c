/*
 * Tests the archive writer and reader against each other, the raw inflater against Node's own
 * deflate, and the import of piece files from whole archives. One seeded generator supplies both
 * the noise to compress and the damage done to archives, so a failing case can be met again on the
 * next run. Draws happen in file order, so an added draw before the last test changes the damage
 * it does.
 */
import { deflateRawSync } from 'node:zlib'
import { expect, test } from 'vitest'
import { littleEndian, utf8Encode } from '../bytes'
import { serializePieceJson } from '../file/fromPiece'
import { firstPiece } from '../piece/create'
import { seededRandom } from '../random'
import { crc32 } from './crc32'
import { inflateRaw } from './inflate'
import { importZipPieces } from './pieces'
import { readZip } from './read'
import { dosDateTime, writeZip, type ZipEntry } from './write'

const text = (value: string) => utf8Encode(value)
const files: ZipEntry[] = [
  { name: 'Şarkım.kiremo.json', data: text('{}') },
  { name: 'boş', data: text('') },
  { name: 'ezgi.mid', data: Uint8Array.from({ length: 5000 }, (_, i) => (i * i) % 251) },
]

/** The same archive with its files deflated by another program. */
function deflated(entries: ZipEntry[]): Uint8Array {
  const packed = entries.map(({ name, data }) => ({ name, data: deflateRawSync(data) }))
  const archive = writeZip(packed)
  let at = 0
  for (const { data } of entries) {
    // Central records follow one another in the order of the entries, so the search goes on behind
    // the record found last.
    at = archive.findIndex((_, place) => place > at && isCentral(archive, place))
    // Method 8 is deflate. The CRC and the unpacked size must describe the original data, while
    // the packed size at offset 20 is already right. Local headers stay as written, so the round
    // trip holds only if the reader goes by the central directory.
    archive.set([8], at + 10)
    archive.set(littleEndian(crc32(data), 4), at + 16)
    archive.set(littleEndian(data.length, 4), at + 24)
  }
  return archive
}

function isCentral(bytes: Uint8Array, at: number): boolean {
  // Local headers begin with the same two letters but go on with 3 and 4. Past the end the bytes
  // are undefined, which compares as false.
  return bytes[at] === 0x50 && bytes[at + 1] === 0x4b && bytes[at + 2] === 1 && bytes[at + 3] === 2
}

test('gives back what was put in, also when another program packed it', () => {
  expect(readZip(writeZip(files))).toEqual({ ok: true, value: files })
  expect(readZip(deflated(files))).toEqual({ ok: true, value: files })
})

test.each([
  [[{ name: 'a/b', data: text('') }], 'ZIP: geçersiz dosya adı "a/b"'],
  [[files[0]!, files[0]!], 'ZIP: aynı ad iki kez: "Şarkım.kiremo.json"'],
])('refuses names that an archive cannot hold', (entries, message) => {
  expect(() => writeZip(entries)).toThrow(new RangeError(message))
})

test('keeps the local time; nothing is older than 1980', () => {
  // The year is raised to 1980, which is stored as 0, while May 6 stays: 5 * 32 + 6. Seconds count
  // in pairs, so 59 becomes 29.
  expect(dosDateTime(new Date(1975, 4, 6, 13, 30, 59))).toEqual({
    time: 13 * 2048 + 30 * 32 + 29,
    date: 5 * 32 + 6,
  })
})

const random = seededRandom(12)
const noise = Uint8Array.from({ length: 40_000 }, () => Math.floor(random() * 256))
// The options force deflate block types that the default settings might not choose for such data.
test.each<[string, Uint8Array, object]>([
  ['a single distance', new Uint8Array(70_000).fill(7), {}],
  ['text', text('ezgi eve döndü '.repeat(900)), { level: 9 }],
  ['noise', noise, {}],
  ['stored blocks', noise, { level: 0 }],
  ['fixed codes', text('kısa kısa uzun'), { strategy: 4 }],
  ['literals only', text('kısa kısa uzun kısa'), { strategy: 2 }],
])('inflates %s', (_, data, options) => {
  const packed = deflateRawSync(data, options)
  expect(inflateRaw(packed, data.length)).toEqual({ ok: true, value: new Uint8Array(data) })
  // The declared size must match exactly: 70,000 bytes are refused both as 69,999 and as 70,001,
  // each with its own message.
  for (const [size, error] of [
    [data.length - 1, 'açılan veri bildirilenden büyük'],
    [data.length + 1, 'açılan veri bildirilenden küçük'],
  ] as const)
    expect(inflateRaw(packed, size)).toEqual({ ok: false, error })
  expect(inflateRaw(packed.subarray(0, packed.length - 2), data.length).ok).toBe(false)
})

const song = (name: string) => ({ name, data: text(serializePieceJson(firstPiece())) })
const newId = () => 'new'

test('takes the piece files of an archive and names those that are none', () => {
  // The ending counts in capitals too, and a broken file is listed under `failed` without costing
  // the good one.
  const archive = writeZip([song('A.KIREMO.JSON'), { name: 'b.kiremo.json', data: text('x') }])
  const read = importZipPieces(archive, newId)
  expect(read).toMatchObject({
    value: {
      pieces: [{ id: 'new' }],
      failed: [{ name: 'b.kiremo.json', error: { kind: 'json' } }],
    },
  })
})

// The five blank files hold 2,000,000 bytes each but deflate to about ten kilobytes in all, so a
// look at the archive's own size would not stop them.
test.each([
  ['no archive', text('nothing'), 'zip'],
  ['no piece', writeZip([{ name: 'a.txt', data: text('') }]), 'zip-no-piece'],
  [
    'too many',
    writeZip(Array.from({ length: 21 }, (_, i) => song(`${i}.kiremo.json`))),
    'zip-too-many',
  ],
  [
    'a file of 2 MB and more',
    writeZip([{ name: 'a.kiremo.json', data: new Uint8Array(2_000_001) }]),
    'zip',
  ],
  [
    'a great many blanks',
    deflated(
      Array.from({ length: 5 }, (_, i) => ({
        name: `${i}.kiremo.json`,
        data: new Uint8Array(2_000_000),
      })),
    ),
    'too-large',
  ],
])('refuses an archive with %s', (_, archive, kind) => {
  expect(importZipPieces(archive, newId)).toMatchObject({ ok: false, error: { kind } })
})

test('damaged archives give a message, whatever is broken', () => {
  const archive = deflated([song('a.kiremo.json'), song('b.kiremo.json')])
  let refused = 0
  for (let i = 0; i < 5000; i++) {
    // About one archive in five is also cut short; an undefined end keeps the whole length.
    const damaged = archive.slice(0, random() < 0.2 ? random() * archive.length : undefined)
    // The bound is drawn anew on each pass, so between one and five bytes are overwritten.
    for (let hit = 0; hit < 1 + random() * 4; hit++)
      damaged[Math.floor(random() * damaged.length)] = Math.floor(random() * 256)
    const read = importZipPieces(damaged, newId)
    if (!read.ok) {
      refused += 1
      expect(read.error.message).toEqual(expect.any(String))
    }
  }
  // Without this floor the test would also pass if damage were never noticed.
  expect(refused).toBeGreaterThan(2500)
})
