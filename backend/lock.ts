import { execFileSync } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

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

export interface Lock {
  announce(address: string): void
  release(): void
}

/**
 * Takes the folder for this process. With two in one folder, all that one of them wrote would be
 * lost without a word. What a process that ended has left behind doesn't count.
 */
export function lockFolder(folder: string): Lock {
  mkdirSync(folder, { recursive: true, mode: 0o700 })
  const file = fileIn(folder)
  const own: Holder = { pid: process.pid, born: birthOf(process.pid) ?? '', address: null }
  const text = (address: string | null) => JSON.stringify({ ...own, address })
  const refuse = () => new Error(`Another server works with the folder ${folder}`)
  if (holderOf(folder)) throw refuse()
  if (existsSync(file)) {
    // Of several that find the same old file only one can move it away; what was moved may be the
    // new file of that one.
    const old = `${file}.${process.pid}`
    try {
      renameSync(file, old)
    } catch {
      throw refuse()
    }
    const moved = read(old)
    if (moved && birthOf(moved.pid) === moved.born) {
      renameSync(old, file)
      throw refuse()
    }
    rmSync(old)
  }
  try {
    writeFileSync(file, text(null), { flag: 'wx' })
  } catch {
    throw refuse()
  }
  return {
    announce: (address) => writeFileSync(file, text(address)),
    release: () => rmSync(file, { force: true }),
  }
}
