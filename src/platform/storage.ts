/** Key-value storage that never throws: unreadable counts as absent, a write tells whether it worked. */
export interface SafeStorage {
  read(key: string): string | null
  write(key: string, value: string): boolean
  remove(key: string): void
  /** Every key that begins with one of these. */
  keys(...beginnings: string[]): string[]
}

function makeSafe(storage: () => Storage): SafeStorage {
  return {
    read(key) {
      try {
        return storage().getItem(key)
      } catch {
        return null
      }
    },
    write(key, value) {
      try {
        storage().setItem(key, value)
        return true
      } catch {
        return false
      }
    },
    remove(key) {
      try {
        storage().removeItem(key)
      } catch {
        // A storage that cannot be changed keeps what it has.
      }
    },
    keys(...beginnings) {
      try {
        const isWanted = (key: string) => beginnings.some((beginning) => key.startsWith(beginning))
        return Object.keys(storage()).filter(isWanted)
      } catch {
        return []
      }
    },
  }
}

/** Lasts as long as the page. */
export function pageStorage(): SafeStorage {
  const entries = new Map<string, string>()
  return {
    read: (key) => entries.get(key) ?? null,
    write: (key, value) => entries.set(key, value).has(key),
    remove: (key) => void entries.delete(key),
    keys: (...beginnings) =>
      [...entries.keys()].filter((key) => beginnings.some((start) => key.startsWith(start))),
  }
}

/** Lasts on this device. */
export const safeStorage = makeSafe(() => window.localStorage)

/** Lasts as long as the browser session. */
export const safeSession = makeSafe(() => window.sessionStorage)
