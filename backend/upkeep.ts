import { existsSync } from 'node:fs'
import { cp, readdir, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { type Database, isDiskFull } from './database'
import { makeFolder, remove, renameForGood, syncTree } from './disk'

/** The app tells parents that copies hold a deleted child for no longer than this. */
const KEPT_DAYS = 7
const HOUR_MS = 3_600_000
/** Short, because timers stand still while a laptop is closed. */
const LOOK_MS = 300_000
const DAY_MS = 24 * HOUR_MS

const [dayLength, minuteLength] = ['2026-12-23'.length, '2026-12-23T13.30'.length]
const dayOf = (time: number) => new Date(time).toISOString().slice(0, dayLength)
const today = () => dayOf(Date.now())
const thisMinute = () => new Date().toISOString().replaceAll(':', '.').slice(0, minuteLength)

async function removeOld(copies: string): Promise<void> {
  const lastOld = dayOf(Date.now() - KEPT_DAYS * DAY_MS)
  const names = (await readdir(copies)).filter((name) => /^\d{4}-\d\d-\d\d/.test(name))
  const old = names.filter((name) => name.slice(0, dayLength) <= lastOld)
  await Promise.all(old.map((name) => rm(join(copies, name), { recursive: true })))
}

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
  makeFolder(copies)
  const copy = join(copies, isForUpdate ? thisMinute() : today())
  const unfinished = join(copies, 'unfinished')
  try {
    remove(unfinished)
    if (existsSync(copy)) return
    await database.transaction(() => cp(files, unfinished, { recursive: true }))
    await syncTree(unfinished)
    renameForGood(unfinished, copy)
  } finally {
    // What a failed copy leaves behind could fill the disk.
    remove(unfinished)
    await removeOld(copies)
  }
}

const tidy = (database: Database) =>
  database.run(`
    select public.tidy();
    delete from auth.links where expires_at < now();`)

/**
 * Does the daily work, also when the server runs for weeks, and tidies every few minutes. Tidying
 * ends the lessons that nobody has ended: a teacher finds their answers only after that.
 */
export function everyDay(
  database: Database,
  work: () => Promise<void>,
  say: (line: string) => void,
) {
  let lastDay = ''
  let lastTry = 0
  const look = async () => {
    if (database.hasRoom()) await tidy(database)
    // The last try may lie in the future, when the clock was set back.
    const isSoon = Math.abs(Date.now() - lastTry) < HOUR_MS
    if (today() === lastDay || isSoon) return
    lastTry = Date.now()
    if (database.hasRoom()) await database.clean()
    await work()
    lastDay = today()
  }
  const tell = (error: Error) =>
    say(`The daily copy failed: ${isDiskFull(error) ? 'the disk is full' : error.message}`)
  const lookAgain = () => look().catch(tell)
  const timer = setInterval(lookAgain, LOOK_MS)
  return { ready: lookAgain(), stop: () => clearInterval(timer) }
}
