import { execFile } from 'node:child_process'
import { existsSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { promisify } from 'node:util'
import { type Database, hasRoomIn, migrate, openServer } from './database'
import { remove, renameForGood } from './disk'
import { openEmbedded } from './embedded'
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

const root = join(import.meta.dirname, '..')

/** Says why the database can't be made or opened: on a full or failing disk it doesn't tell itself. */
async function withReason<Result>(place: string, work: Promise<Result>): Promise<Result> {
  try {
    return await work
  } catch (cause) {
    if (!hasRoomIn(place)) throw new Error('no space left')
    throw new Error(`The database in ${place} can't be opened. Its disk may fail.`, { cause })
  }
}

/** Makes the database under another name first: one that was interrupted is made anew. */
async function createFiles(files: string): Promise<void> {
  const unfinished = `${files}.new`
  const place = dirname(files)
  remove(unfinished)
  if (!hasRoomIn(place)) throw new Error('no space left')
  const program = [join(root, 'tools/run.mjs'), 'backend/create.ts', unfinished]
  // As many threads as files that wait for the disk at once.
  const env = { ...process.env, UV_THREADPOOL_SIZE: '64' }
  await withReason(place, promisify(execFile)(process.execPath, program, { cwd: root, env }))
  renameForGood(unfinished, files)
}

/**
 * Tablets tell by its revision whether a piece has changed, so no number may be given twice, even
 * after going back to an older copy. Each start therefore goes on from the seconds since December
 * 2026: they are always more than the pieces that were written.
 */
const passOldRevisions = (database: Database) =>
  database.run(`select setval('app.revisions', greatest(nextval('app.revisions'),
    extract(epoch from now() - timestamptz '2026-12-01')::bigint))`)

/** Opens the embedded database of the folder, or the server at the given address. */
export async function openHome(folder: string, address?: string): Promise<Home> {
  const lock = await lockFolder(folder)
  process.once('exit', lock.release)
  const files = join(folder, 'database')
  if (!address && !existsSync(files)) await createFiles(files)
  const database = address ? openServer(address) : await withReason(files, openEmbedded(files))
  const copy = async (isForUpdate = false) => {
    if (!address) await copyFiles(database, files, join(folder, 'copies'), isForUpdate)
  }
  await migrate(database, () => copy(true))
  await passOldRevisions(database)
  const close = async () => {
    await database.close()
    lock.release()
  }
  return { database, keys: keysIn(folder), lock, copy: () => copy(), close }
}
