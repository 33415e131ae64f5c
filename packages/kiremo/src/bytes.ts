const continuation = (bits: number) => 0x80 | (bits & 0x3f)

function bytesOf(code: number): number[] {
  if (code < 0x80) return [code]
  if (code < 0x800) return [0xc0 | (code >> 6), continuation(code)]
  const last = [continuation(code >> 6), continuation(code)]
  if (code < 0x10000) return [0xe0 | (code >> 12), ...last]
  return [0xf0 | (code >> 18), continuation(code >> 12), ...last]
}

/**
 * Keeps half an emoji, which the platform's own encoder would replace: in older share codes a cut
 * title may end with one.
 */
export function utf8Encode(text: string): Uint8Array {
  return Uint8Array.from(
    Array.from(text).flatMap((character) => bytesOf(character.codePointAt(0)!)),
  )
}

/** How many bytes follow this one in its character; none where it doesn't begin a longer one. */
function followersOf(lead: number): number {
  if (lead < 0xc0) return 0
  if (lead < 0xe0) return 1
  return lead < 0xf0 ? 2 : 3
}

const REPLACEMENT = '\ufffd'

/** Never fails: bytes that are no text give meaningless characters. */
export function utf8Decode(bytes: Uint8Array): string {
  let text = ''
  let place = 0
  while (place < bytes.length) {
    const lead = bytes[place++]!
    const followers = followersOf(lead)
    let code = followers === 0 ? lead : lead & (0x3f >> followers)
    for (let left = followers; left > 0; left--) code = (code << 6) | ((bytes[place++] ?? 0) & 0x3f)
    const isText = code <= 0x10ffff && (lead < 0x80 || lead >= 0xc0)
    text += isText ? String.fromCodePoint(code) : REPLACEMENT
  }
  return text
}

/** A whole number as bytes, the lowest first. */
export function littleEndian(value: number, size: number): number[] {
  return Array.from({ length: size }, (_, i) => Math.floor(value / 256 ** i) % 256)
}

/** A whole number as bytes, the highest first. */
export function bigEndian(value: number, size: number): number[] {
  return littleEndian(value, size).reverse()
}

export function readBigEndian(bytes: Uint8Array, offset: number, size: number): number {
  let value = 0
  for (let i = 0; i < size; i++) value = value * 256 + (bytes[offset + i] ?? 0)
  return value
}

export function readLittleEndian(bytes: Uint8Array, offset: number, size: number): number {
  let value = 0
  for (let i = size - 1; i >= 0; i--) value = value * 256 + (bytes[offset + i] ?? 0)
  return value
}

export function joinBytes(parts: readonly ArrayLike<number>[]): Uint8Array<ArrayBuffer> {
  const joined = new Uint8Array(parts.reduce((length, part) => length + part.length, 0))
  let offset = 0
  for (const part of parts) {
    joined.set(part, offset)
    offset += part.length
  }
  return joined
}

export function base64UrlEncode(bytes: Uint8Array): string {
  const binary = Array.from(bytes, (byte) => String.fromCharCode(byte)).join('')
  return btoa(binary).replace(/\+/g, '-').replace(/\//g, '_').replace(/=+$/, '')
}

/** Reads base64 and base64url, also with line breaks; null for anything else. */
export function base64UrlDecode(text: string): Uint8Array | null {
  const digits = /^([^=]+)=*$/.exec(text.replace(/\s/g, ''))?.[1]
  if (!digits) return null
  try {
    const binary = atob(digits.replace(/-/g, '+').replace(/_/g, '/'))
    return Uint8Array.from(binary, (character) => character.charCodeAt(0))
  } catch {
    return null
  }
}
