export const JOIN_CODE_LENGTH = 6
/** Neither 0 nor 1: in print they look like letters. */
export const JOIN_CODE_ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ23456789'
export const JOIN_CODE_PATTERN = /^[A-Z2-9]{6}$/

/** What a child typed, as a class code is written. A Turkish keyboard makes "İ" of an "i". */
export function normalizeJoinCode(text: string): string {
  return text.trim().toUpperCase().replace(/İ/g, 'I')
}

/** The same for a code copied from a card: what looks like a digit there is a letter. */
export function readCopiedJoinCode(text: string): string {
  return normalizeJoinCode(text).replace(/0/g, 'O').replace(/1/g, 'I')
}

/** Makes a class code of random bytes. */
export function joinCodeFromBytes(bytes: Uint8Array): string {
  if (bytes.length < JOIN_CODE_LENGTH)
    throw new Error(`joinCodeFromBytes: en az ${JOIN_CODE_LENGTH} bayt gerekir`)
  return Array.from(
    bytes.subarray(0, JOIN_CODE_LENGTH),
    (byte) => JOIN_CODE_ALPHABET[byte % JOIN_CODE_ALPHABET.length],
  ).join('')
}

/** The channel on which the windows of one device hold the lesson of a class. */
export function liveChannelName(joinCode: string): string {
  return `ravelo-live-${normalizeJoinCode(joinCode)}`
}

const naturalOrder = new Intl.Collator('en', { numeric: true, sensitivity: 'base' })

/** Puts s2 before s10. */
export const compareStudentCodes = naturalOrder.compare
