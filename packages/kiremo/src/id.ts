/** Sixteen random bytes written as a version-4 UUID. */
function uuidFrom(bytes: Uint8Array): string {
  const versioned = bytes.map((byte, index) => {
    if (index === 6) return (byte & 0x0f) | 0x40
    if (index === 8) return (byte & 0x3f) | 0x80
    return byte
  })
  const hex = Array.from(versioned, (byte) => byte.toString(16).padStart(2, '0')).join('')
  return hex.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')
}

/** A random UUID; where none can be made, the prefix, the time and a random number. */
export function newId(prefix: string): string {
  const random = globalThis.crypto
  if (typeof random?.randomUUID === 'function') return random.randomUUID()
  if (typeof random?.getRandomValues === 'function')
    return uuidFrom(random.getRandomValues(new Uint8Array(16)))
  return `${prefix}${Date.now().toString(36)}${Math.random().toString(36).slice(2)}`
}
