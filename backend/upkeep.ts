import { cp, mkdir, readdir, rename, rm } from 'node:fs/promises'
import { join } from 'node:path'
import type { Database } from './database'

const KEPT_COPIES = 7
const HOUR_MS = 3_600_000

/**
 * Copies the files of an embedded database, under the day's name. While the copy holds the only
 * connection nothing can change them.
 */
export async function copyFiles(database: Database, files: string, copies: string): Promise<void> {
  await mkdir(copies, { recursive: true, mode: 0o700 })
  const name = new Date().toISOString().slice(0, 10)
  const unfinished = join(copies, 'unfinished')
  await rm(unfinished, { recursive: true, force: true })
  await database.transaction(() => cp(files, unfinished, { recursive: true }))
  await rm(join(copies, name), { recursive: true, force: true })
  await rename(unfinished, join(copies, name))
  const old = (await readdir(copies)).sort().slice(0, -KEPT_COPIES)
  await Promise.all(old.map((entry) => rm(join(copies, entry), { recursive: true })))
}

const tidy = (database: Database) =>
  database.run(`
    select public.tidy();
    delete from auth.links where expires_at < now();
    delete from auth.failures where at < now() - interval '1 hour';`)

/** Does the work of each day, also when the server runs for weeks. */
export function everyDay(
  database: Database,
  work: () => Promise<void>,
  say: (line: string) => void,
) {
  let lastDay = ''
  const look = async () => {
    const today = new Date().toISOString().slice(0, 10)
    if (today === lastDay) return
    lastDay = today
    await tidy(database)
    await work()
  }
  const lookAgain = () => look().catch((error) => say(`The daily copy failed: ${error.message}`))
  const timer = setInterval(lookAgain, HOUR_MS)
  return { ready: lookAgain(), stop: () => clearInterval(timer) }
}
