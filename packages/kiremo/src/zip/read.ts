import { readLittleEndian } from '../bytes'
import { crc32 } from './crc32'
import { inflateRaw } from './inflate'
import { CENTRAL_HEADER, END_RECORD, LOCAL_HEADER, type ZipEntry } from './write'

type ZipResult<Value> = { ok: true; value: Value } | { ok: false; error: string }

/** A file as the archive's directory lists it; sizes and checksum are taken from here alone. */
export interface ZipListing {
  name: string
  flags: number
  method: number
  crc: number
  packedSize: number
  size: number
  headerOffset: number
}

const END_SIZE = 22
const LISTING_SIZE = 46
const LOCAL_SIZE = 30
const MAX_COMMENT = 65_535
const NEEDS_ZIP64 = 0xffffffff
const STORED = 0
const DEFLATED = 8
const DEFAULT_MAX_ENTRY = 64 * 1024 * 1024

const failed = (error: string) => ({ ok: false, error }) as const

function findEndRecord(bytes: Uint8Array): number | undefined {
  const last = bytes.length - END_SIZE
  for (let at = last; at >= Math.max(0, last - MAX_COMMENT); at--)
    if (readLittleEndian(bytes, at, 4) === END_RECORD) return at
  return undefined
}

/** What the archive holds, without opening anything; folders are left out. */
export function listZip(bytes: Uint8Array): ZipResult<ZipListing[]> {
  const end = findEndRecord(bytes)
  if (end === undefined) return failed('ZIP bitiş kaydı bulunamadı')
  const read = (at: number, size: number) => readLittleEndian(bytes, at, size)
  const names = new TextDecoder()
  const listings: ZipListing[] = []
  let at = read(end + 16, 4)
  for (let left = read(end + 10, 2); left > 0; left--) {
    if (at + LISTING_SIZE > bytes.length || read(at, 4) !== CENTRAL_HEADER)
      return failed('ZIP merkez dizini bozuk')
    const nameEnd = at + LISTING_SIZE + read(at + 28, 2)
    listings.push({
      name: names.decode(bytes.subarray(at + LISTING_SIZE, nameEnd)),
      flags: read(at + 8, 2),
      method: read(at + 10, 2),
      crc: read(at + 16, 4),
      packedSize: read(at + 20, 4),
      size: read(at + 24, 4),
      headerOffset: read(at + 42, 4),
    })
    at = nameEnd + read(at + 30, 2) + read(at + 32, 2)
  }
  return { ok: true, value: listings.filter(({ name }) => !name.endsWith('/')) }
}

/** What speaks against an entry before its bytes are looked at. */
function listingFault(listing: ZipListing, maxBytes: number): string | undefined {
  const { flags, method, packedSize, size } = listing
  if (flags & 1) return 'şifreli, desteklenmiyor'
  if (packedSize === NEEDS_ZIP64 || size === NEEDS_ZIP64)
    return 'ZIP64 gerektiriyor, desteklenmiyor'
  if (method !== STORED && method !== DEFLATED)
    return `sıkıştırma yöntemi (${method}) desteklenmiyor`
  return size > maxBytes ? 'çok büyük' : undefined
}

function readEntry(
  bytes: Uint8Array,
  listing: ZipListing,
  maxBytes: number,
): ZipResult<Uint8Array> {
  const { method, crc, packedSize, size, headerOffset } = listing
  const fault = listingFault(listing, maxBytes)
  if (fault) return failed(fault)
  const read = (at: number, length: number) => readLittleEndian(bytes, at, length)
  if (headerOffset + LOCAL_SIZE > bytes.length || read(headerOffset, 4) !== LOCAL_HEADER)
    return failed('yerel başlığı bozuk')
  const start = headerOffset + LOCAL_SIZE + read(headerOffset + 26, 2) + read(headerOffset + 28, 2)
  if (start + packedSize > bytes.length) return failed('kesik')
  const packed = bytes.slice(start, start + packedSize)
  if (method === STORED && packedSize !== size) return failed('boyutları tutmuyor')
  const opened = method === STORED ? { ok: true as const, value: packed } : inflateRaw(packed, size)
  if (!opened.ok) return failed(`açılamadı (${opened.error})`)
  return crc32(opened.value) === crc ? opened : failed('sağlama toplamı tutmuyor')
}

/** Opens the listed files; the first damaged one ends it. */
export function openListings(
  bytes: Uint8Array,
  listings: ZipListing[],
  maxBytes: number,
): ZipResult<ZipEntry[]> {
  const entries: ZipEntry[] = []
  for (const listing of listings) {
    const data = readEntry(bytes, listing, maxBytes)
    if (!data.ok) return failed(`ZIP: "${listing.name}" ${data.error}`)
    entries.push({ name: listing.name, data: data.value })
  }
  return { ok: true, value: entries }
}

export interface ReadZipOptions {
  /** Files it rejects are not even checked. */
  only?: (name: string) => boolean
  maxEntryBytes?: number
}

export function readZip(
  bytes: Uint8Array,
  { only = () => true, maxEntryBytes = DEFAULT_MAX_ENTRY }: ReadZipOptions = {},
): ZipResult<ZipEntry[]> {
  const listed = listZip(bytes)
  if (!listed.ok) return listed
  return openListings(
    bytes,
    listed.value.filter(({ name }) => only(name)),
    maxEntryBytes,
  )
}
