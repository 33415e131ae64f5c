import type { IDBPDatabase } from 'idb'
import { openAppDb, type StoreName } from './open'
import { withRoom } from './room'

/** Runs one request; a missing database and a failure both give the fallback. */
async function request<Result>(
  fallback: Result,
  failure: string | null,
  run: (db: IDBPDatabase) => Promise<Result>,
): Promise<Result> {
  const opening = openAppDb()
  if (!opening) return fallback
  try {
    return await run(await opening)
  } catch (error) {
    if (failure) console.warn(failure, error)
    return fallback
  }
}

/** Records come as they were stored; their owners check them. */
export function readAllRecords(store: StoreName): Promise<unknown[]> {
  return request<unknown[]>([], `IndexedDB ${store} okunamadı:`, (db) => db.getAll(store))
}

/** Stays silent when it fails: absent and unreadable are the same to its callers. */
export function readRecord(store: StoreName, key: string): Promise<unknown> {
  return request<unknown>(undefined, null, (db) => db.get(store, key))
}

/** All records whose keys have this beginning; nothing when they can't be read. */
export function readRange(store: StoreName, beginning: string): Promise<unknown[] | undefined> {
  return request<unknown[] | undefined>(undefined, null, (db) =>
    db.getAll(store, IDBKeyRange.bound(beginning, `${beginning}\uffff`)),
  )
}

/**
 * Resolves once the records are in the database for good. The commit is asked for together with the
 * writes, so that it happens even when the page is killed in the next moment.
 */
function write(
  db: IDBPDatabase,
  store: StoreName,
  records: readonly { id: string }[],
  durability: IDBTransactionDurability,
): Promise<void> {
  return withRoom(async () => {
    const transaction = db.transaction(store, 'readwrite', { durability })
    const written = records.map((record) => transaction.store.put(record))
    // Safari 14 commits by itself.
    transaction.commit?.()
    await Promise.all([...written, transaction.done])
  })
}

export function writeRecord(
  db: IDBPDatabase,
  store: StoreName,
  record: { id: string },
): Promise<void> {
  // The draft follows every edit: waiting for the disk each time would wear out a cheap tablet.
  return write(db, store, [record], store === 'draft' ? 'relaxed' : 'strict')
}

/** Answers true once all of them are in the database for good. */
export function putRecords(
  store: StoreName,
  records: readonly { id: string }[],
  durability: IDBTransactionDurability = 'strict',
): Promise<boolean> {
  return request(false, `IndexedDB ${store} yazılamadı:`, async (db) => {
    await write(db, store, records, durability)
    return true
  })
}

export function putRecord(store: StoreName, record: { id: string }): Promise<boolean> {
  return putRecords(store, [record])
}

/**
 * Reads a record and replaces it in one transaction. So no change is lost when two come at once,
 * even from two windows. Answers false when the device refused.
 */
export function changeRecord(
  store: StoreName,
  key: string,
  change: (record: unknown) => { id: string },
): Promise<boolean> {
  return request(false, `IndexedDB ${store} yazılamadı:`, (db) =>
    withRoom(async () => {
      const transaction = db.transaction(store, 'readwrite', { durability: 'strict' })
      const record = await transaction.store.get(key)
      await Promise.all([transaction.store.put(change(record)), transaction.done])
      return true
    }),
  )
}

export function deleteRecord(store: StoreName, key: string): Promise<boolean> {
  return request(false, `IndexedDB ${store} silinemedi:`, async (db) => {
    await db.delete(store, key)
    return true
  })
}
