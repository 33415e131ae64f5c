// A hosted project runs this file too. The tool that sends it there finds only imports that end in
// ".ts".
import { joinBytes, littleEndian, utf8Encode } from '../bytes.ts'
import { crc32 } from './crc32.ts'

export interface ZipEntry {
  name: string
  data: Uint8Array
}

export const LOCAL_HEADER = 0x04034b50
export const CENTRAL_HEADER = 0x02014b50
export const END_RECORD = 0x06054b50

const MAX_ENTRIES = 0xffff
const MAX_SIZE = 0xffffffff
const VERSION = 20
const NAMES_IN_UTF8 = 0x0800
const STORED = 0

const u16 = (value: number) => littleEndian(value, 2)
const u32 = (value: number) => littleEndian(value, 4)

export function isValidZipName(name: string): boolean {
  return name !== '' && !/[/\\]/.test(name) && name !== '.' && name !== '..'
}

/** The local time as archives keep it: to two seconds, from 1980 on. */
export function dosDateTime(date: Date): { time: number; date: number } {
  const year = Math.max(0, date.getFullYear() - 1980)
  const seconds = Math.floor(date.getSeconds() / 2)
  return {
    time: date.getHours() * 2048 + date.getMinutes() * 32 + seconds,
    date: year * 512 + (date.getMonth() + 1) * 32 + date.getDate(),
  }
}

function demandNames(names: string[]): void {
  if (names.length > MAX_ENTRIES) throw new RangeError(`ZIP: en çok ${MAX_ENTRIES} dosya`)
  const taken = new Set<string>()
  for (const name of names) {
    if (!isValidZipName(name)) throw new RangeError(`ZIP: geçersiz dosya adı "${name}"`)
    if (taken.has(name)) throw new RangeError(`ZIP: aynı ad iki kez: "${name}"`)
    taken.add(name)
  }
}

/** What the entry's two headers have in common. */
function sharedHeader(name: Uint8Array, data: Uint8Array, now: Date): number[] {
  const stamp = dosDateTime(now)
  return [
    ...[VERSION, NAMES_IN_UTF8, STORED, stamp.time, stamp.date].flatMap(u16),
    ...[crc32(data), data.length, data.length].flatMap(u32),
    ...[name.length, 0].flatMap(u16),
  ]
}

/** An archive of uncompressed files, in their order. */
export function writeZip(entries: ZipEntry[], now = new Date()): Uint8Array<ArrayBuffer> {
  demandNames(entries.map(({ name }) => name))
  const records: ArrayLike<number>[] = []
  const directory: ArrayLike<number>[] = []
  let offset = 0
  for (const { name, data } of entries) {
    if (data.length > MAX_SIZE || offset > MAX_SIZE) throw new RangeError('ZIP: dosya çok büyük')
    const nameBytes = utf8Encode(name)
    const header = sharedHeader(nameBytes, data, now)
    const local = [...u32(LOCAL_HEADER), ...header]
    records.push(local, nameBytes, data)
    const noCommentNorAttributes = [...u16(0), ...u16(0), ...u16(0), ...u32(0)]
    const central = [...u32(CENTRAL_HEADER), ...u16(VERSION), ...header]
    directory.push([...central, ...noCommentNorAttributes, ...u32(offset)], nameBytes)
    offset += local.length + nameBytes.length + data.length
  }
  const directorySize = directory.reduce((size, part) => size + part.length, 0)
  const end = [
    ...u32(END_RECORD),
    ...[0, 0, entries.length, entries.length].flatMap(u16),
    ...[directorySize, offset].flatMap(u32),
    ...u16(0),
  ]
  return joinBytes([...records, ...directory, end])
}
