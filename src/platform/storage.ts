/** Key-value storage that never throws: unreadable counts as absent, a write tells whether it worked. */
export interface SafeStorage {
  read(key: string): string | null
  write(key: string, value: string): boolean
  remove(key: string): void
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
  }
}

/** Lasts on this device. */
export const safeStorage = makeSafe(() => window.localStorage)

/** Lasts as long as the browser session. */
export const safeSession = makeSafe(() => window.sessionStorage)
