import type { IDBPDatabase } from 'idb'
import { isForbidden, openAppDb, type StoreName, storeNames } from './open'
import { withRoom } from './room'

/** The stores while they change together. `changeTogether` waits for all that is written. */
export interface Stores {
  get(store: StoreName, key: string): Promise<unknown>
  getAll(store: StoreName): Promise<unknown[]>
  put(store: StoreName, record: { id: string }): void
  remove(store: StoreName, key: string): void
  clear(store: StoreName): void
}

async function run(db: IDBPDatabase, change: (stores: Stores) => Promise<void>): Promise<void> {
  const transaction = db.transaction(storeNames, 'readwrite', { durability: 'strict' })
  const at = (store: StoreName) => transaction.objectStore(store)
  // A write that fails also ends the transaction, and is reported there.
  const write = (request: Promise<unknown>) => void request.catch(() => {})
  const done = transaction.done
  done.catch(() => {})
  try {
    await change({
      get: (store, key) => at(store).get(key),
      getAll: (store) => at(store).getAll(),
      put: (store, record) => write(at(store).put(record)),
      remove: (store, key) => write(at(store).delete(key)),
      clear: (store) => write(at(store).clear()),
    })
    transaction.commit?.()
  } catch (error) {
    // A write that the device refused has ended the transaction already; its error says why.
    if (transaction.error) throw transaction.error
    transaction.abort()
    throw error
  }
  await done
}

/**
 * Changes several stores in one transaction: all of it lasts, or nothing. `change` may await only
 * what it reads from the stores, or the transaction ends. On a full device it may be called again.
 * Answers false where there is no database, and throws on a failure.
 */
export async function changeTogether(change: (stores: Stores) => Promise<void>): Promise<boolean> {
  const db = await openAppDb()?.catch((error: unknown) => {
    if (!isForbidden(error)) throw error
    return undefined
  })
  if (db) await withRoom(() => run(db, change))
  return db !== undefined
}
