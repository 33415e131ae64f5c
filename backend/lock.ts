import { execFileSync } from 'node:child_process'
import {
  copyFileSync,
  existsSync,
  linkSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { join } from 'node:path'
import { makeFolder } from './disk'

/** The process that works with a data folder. */
interface Holder {
  pid: number
  /** Tells it from a later process with the same number. */
  born: string
  /** Where its server answers, once it does. */
  address: string | null
}

function birthOf(pid: number): string | undefined {
  try {
    if (process.platform === 'linux')
      return readFileSync(`/proc/${pid}/stat`, 'utf8').split(') ').at(-1)?.split(' ')[19]
    if (process.platform === 'win32') return process.kill(pid, 0) ? 'running' : undefined
    return (
      execFileSync('ps', ['-o', 'lstart=', '-p', String(pid)])
        .toString()
        .trim() || undefined
    )
  } catch {
    return undefined
  }
}

function read(file: string): Holder | undefined {
  try {
    return JSON.parse(readFileSync(file, 'utf8')) as Holder
  } catch {
    return undefined
  }
}

const fileIn = (folder: string) => join(folder, 'in-use.json')

/** The running server that works with this folder, if there is one. */
export function holderOf(folder: string): Holder | undefined {
  const holder = read(fileIn(folder))
  return holder && birthOf(holder.pid) === holder.born ? holder : undefined
}

function draftOf(file: string, text: string): string {
  const draft = `${file}.${process.pid}.new`
  writeFileSync(draft, text)
  return draft
}

/**
 * Makes a file, unless it is there already. It appears with all of its text: an empty one would
 * look as if a process that has ended had left it behind.
 */
function putNew(file: string, text: string): boolean {
  const draft = draftOf(file, text)
  try {
    linkSync(draft, file)
  } catch (error) {
    // Some memory sticks can't hold links.
    const isThere = (error as NodeJS.ErrnoException).code === 'EEXIST' || existsSync(file)
    if (!isThere) copyFileSync(draft, file)
    return !isThere
  } finally {
    rmSync(draft)
  }
  return true
}

/**
 * Removes the file of a process that has ended. Several processes may try this at once: only the
 * first can move the old file. A later one may move the first one's new file by mistake, and puts
 * it back.
 */
function moveAway(file: string): boolean {
  const old = `${file}.${process.pid}`
  try {
    renameSync(file, old)
  } catch {
    return false
  }
  const moved = read(old)
  const isOld = !moved || birthOf(moved.pid) !== moved.born
  if (isOld) rmSync(old)
  else renameSync(old, file)
  return isOld
}

export interface Lock {
  announce(address: string): void
  release(): void
}

/**
 * Takes the folder for this process. With two in one folder, all that one of them wrote would be
 * lost without a word. What a process that ended has left behind doesn't count.
 */
export function lockFolder(folder: string): Lock {
  makeFolder(folder)
  const file = fileIn(folder)
  const own: Holder = { pid: process.pid, born: birthOf(process.pid) ?? '', address: null }
  const text = (address: string | null) => JSON.stringify({ ...own, address })
  const isTaken = () => !putNew(file, text(null))
  if (isTaken() && (holderOf(folder) || !moveAway(file) || isTaken()))
    throw new Error(`Another server works with the folder ${folder}`)
  return {
    announce: (address) => renameSync(draftOf(file, text(address)), file),
    release: () => rmSync(file, { force: true }),
  }
}
