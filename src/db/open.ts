import { type IDBPDatabase, openDB } from 'idb'

const DB_NAME = 'tuvo-ravelo'
const DB_VERSION = 2
/** Some versions of Safari 14 leave the first request after their start without an answer. */
const ANSWER_LIMIT_MS = 3000

export const storeNames = ['draft', 'pieces', 'sets', 'settings'] as const

export type StoreName = (typeof storeNames)[number]

/** Nobody who signs in waits longer for it. */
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

/** For whoever has to look again once there is something to see. */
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
      // Another tab still uses an older version. Nothing waits for it to close: until the database
      // has opened after all, it counts as unreadable.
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
      // Nobody waits for it any more, but whoever comes later finds it as soon as it answers.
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
  // Whoever reads or writes hears of the failure; a mere look at the database must not raise it.
  opening.catch(() => {})
  return opening
}

let isLeft = false

/**
 * From now on, until the page is opened anew, there is no database: what lies there is somebody
 * else's, and can't be put away.
 */
export function leaveDatabase(): void {
  isLeft = true
}

function hasDatabases(): boolean {
  try {
    return !isLeft && Boolean(globalThis.indexedDB)
  } catch {
    // Where a site may store nothing, some browsers refuse even to be asked.
    return false
  }
}

/** Opens the database once for all; answers nothing where the platform has none. */
export function openAppDb(): Promise<IDBPDatabase> | undefined {
  if (!hasDatabases()) return undefined
  connection ??= connect()
  return connection
}

export function isDatabaseAvailable(): boolean {
  return openAppDb() !== undefined
}

/** In some private windows there are databases, and none may be opened: the same as having none. */
export const isForbidden = (error: unknown): boolean =>
  error instanceof DOMException && ['InvalidStateError', 'SecurityError'].includes(error.name)

/** For whoever must know what lies there: a slow tablet may need longer than its first screen waits. */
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
