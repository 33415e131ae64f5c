import { join } from 'node:path'
import { type Database, migrate, openEmbedded, openServer } from './database'
import { type Lock, lockFolder } from './lock'
import { type Keys, keysIn } from './tokens'
import { copyFiles } from './upkeep'

/** A data folder, opened for this process alone until it ends. */
export interface Home {
  database: Database
  keys: Keys
  lock: Lock
  /** Keeps a copy of today's data. */
  copy(): Promise<void>
  close(): Promise<void>
}

/** Opens the embedded database of the folder, or the server at the given address. */
export async function openHome(folder: string, address?: string): Promise<Home> {
  const lock = lockFolder(folder)
  process.once('exit', lock.release)
  const files = join(folder, 'database')
  const database = address ? openServer(address) : await openEmbedded(files)
  const copy = async () => {
    if (!address) await copyFiles(database, files, join(folder, 'copies'))
  }
  await migrate(database, copy)
  const close = async () => {
    await database.close()
    lock.release()
  }
  return { database, keys: keysIn(folder), lock, copy, close }
}
