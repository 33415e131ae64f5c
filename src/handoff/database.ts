import { type IDBPDatabase, openDB } from 'idb'
import type { HandoffRecord } from './record'

const STORE = 'handoff'

/** Korvo opens the same database when it is served from the same origin. */
export function openHandoffDb(): Promise<IDBPDatabase> {
  return openDB('tuvo-handoff', 1, {
    upgrade: (db) => {
      db.createObjectStore(STORE, { keyPath: 'id' })
    },
  })
}

async function withHandoffDb<Result>(run: (db: IDBPDatabase) => Promise<Result>): Promise<Result> {
  const db = await openHandoffDb()
  try {
    return await run(db)
  } finally {
    db.close()
  }
}

export async function putHandoff(record: HandoffRecord): Promise<void> {
  await withHandoffDb((db) => db.put(STORE, record))
}

/** Reads a record and deletes it, whatever it holds: only one window gets it. */
export function takeHandoff(id: string): Promise<unknown> {
  return withHandoffDb(async (db) => {
    const { store, done } = db.transaction(STORE, 'readwrite')
    const record: unknown = await store.get(id)
    await Promise.all([store.delete(id), done])
    return record
  })
}
