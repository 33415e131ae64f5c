import { existsSync } from 'node:fs'
import { cp, mkdir, readdir, rename, rm } from 'node:fs/promises'
import { join } from 'node:path'
import type { Database } from './database'

const KEPT_COPIES = 7
const HOUR_MS = 3_600_000

const [dayLength, minuteLength] = ['2026-12-23'.length, '2026-12-23T13.30'.length]
const today = () => new Date().toISOString().slice(0, dayLength)
const thisMinute = () => new Date().toISOString().replaceAll(':', '.').slice(0, minuteLength)

/**
 * Copies the files of an embedded database: once a day, and before each change by an update. While
 * the copy holds the only connection nothing can change them.
 */
export async function copyFiles(
  database: Database,
  files: string,
  copies: string,
  isForUpdate = false,
): Promise<void> {
  await mkdir(copies, { recursive: true, mode: 0o700 })
  const name = isForUpdate ? thisMinute() : today()
  if (existsSync(join(copies, name))) return
  const unfinished = join(copies, 'unfinished')
  await rm(unfinished, { recursive: true, force: true })
  await database.transaction(() => cp(files, unfinished, { recursive: true }))
  await rename(unfinished, join(copies, name))
  const old = (await readdir(copies)).sort().slice(0, -KEPT_COPIES)
  await Promise.all(old.map((entry) => rm(join(copies, entry), { recursive: true })))
}

const tidy = (database: Database) =>
  database.run(`
    select public.tidy();
    delete from auth.links where expires_at < now();`)

/** Does the work of each day, also when the server runs for weeks. */
export function everyDay(
  database: Database,
  work: () => Promise<void>,
  say: (line: string) => void,
) {
  let lastDay = ''
  const look = async () => {
    if (today() === lastDay) return
    await tidy(database)
    await work()
    lastDay = today()
  }
  const lookAgain = () => look().catch((error) => say(`The daily copy failed: ${error.message}`))
  const timer = setInterval(lookAgain, HOUR_MS)
  return { ready: lookAgain(), stop: () => clearInterval(timer) }
}
