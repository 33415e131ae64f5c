import { type IDBPDatabase, openDB } from 'idb'

const DB_NAME = 'tuvo-ravelo'
const DB_VERSION = 2
/** Some versions of Safari 14 never answer the first request after their start. */
const ANSWER_LIMIT_MS = 3000

export const storeNames = ['draft', 'pieces', 'sets', 'settings'] as const

export type StoreName = (typeof storeNames)[number]

/** A sign-in waits no longer than this for the database. */
const LONGEST_WAIT_MS = 7000

let connection: Promise<IDBPDatabase> | undefined

let hasOpened = false
let tellOpened = () => {}
/** Resolves as soon as the database can be used, however late that is. */
export const databaseOpened = new Promise<void>((resolve) => {
  tellOpened = resolve
}).then(() => {
  hasOpened = true
})

/**
 * Acts once the database can be used, if it can't be yet: for screens that then have to read again.
 */
export function onceOpenedLate(act: () => void): void {
  if (!hasOpened) void databaseOpened.then(act)
}

function forget(): void {
  connection = undefined
}

function connect(): Promise<IDBPDatabase> {
  const opening = new Promise<IDBPDatabase>((resolve, reject) => {
    const opened = openDB(DB_NAME, DB_VERSION, {
      upgrade(db) {
        for (const name of storeNames)
          if (!db.objectStoreNames.contains(name)) db.createObjectStore(name, { keyPath: 'id' })
      },
      // Another tab still uses an older version. Nothing waits for that tab to close: until then
      // the database counts as unreadable.
      blocked() {
        clearTimeout(limit)
        reject(new Error('Database is held by an older version in another tab'))
      },
      blocking(_current, _wanted, event) {
        forget()
        ;(event.target as IDBDatabase).close()
      },
      terminated: forget,
    })
    const limit = setTimeout(() => {
      reject(new Error('Database does not answer'))
      // Tries again for later requests; this one has given up.
      void connect()
    }, ANSWER_LIMIT_MS)
    opened
      .finally(() => clearTimeout(limit))
      .then(
        (db) => {
          connection = Promise.resolve(db)
          resolve(db)
          tellOpened()
        },
        (error) => {
          // The next request tries again.
          forget()
          reject(error)
        },
      )
  })
  // Reading and writing report the failure. Where nobody waits for an answer, it must not be
  // raised.
  opening.catch(() => {})
  return opening
}

let isGivenUp = false

/**
 * Does without the database until the page is opened anew: it holds somebody else's things, which
 * could not be put away.
 */
export function giveUpDatabase(): void {
  isGivenUp = true
}

function hasDatabases(): boolean {
  try {
    return Boolean(globalThis.indexedDB)
  } catch {
    // Some browsers throw at the mere question where a site may store nothing.
    return false
  }
}

/**
 * Opens the database at the first call; answers nothing where the browser has none. One that was
 * given up can only be used for what belongs to the device (`isForDevice`).
 */
export function openAppDb(isForDevice = false): Promise<IDBPDatabase> | undefined {
  if ((isGivenUp && !isForDevice) || !hasDatabases()) return undefined
  connection ??= connect()
  return connection
}

export function isDatabaseAvailable(): boolean {
  return openAppDb() !== undefined
}

/** Some private windows have databases but let none be opened. That counts as having none. */
export const isForbidden = (error: unknown): boolean =>
  error instanceof DOMException && ['InvalidStateError', 'SecurityError'].includes(error.name)

/** Waits longer than a first screen can, for those who must know what the database holds. */
export async function waitForDatabase(): Promise<void> {
  const isLate = await openAppDb()?.then(
    () => false,
    (error) => !isForbidden(error),
  )
  const wait = new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT_MS))
  if (isLate) await Promise.race([databaseOpened, wait])
}

/** Whether the database can be used right now: some browsers have one and refuse to open it. */
export async function canOpenDatabase(): Promise<boolean> {
  try {
    return (await openAppDb()) !== undefined
  } catch {
    return false
  }
}
