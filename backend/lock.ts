import { execFileSync } from 'node:child_process'
import {
  closeSync,
  copyFileSync,
  existsSync,
  fstatSync,
  linkSync,
  openSync,
  readFileSync,
  renameSync,
  writeFileSync,
} from 'node:fs'
import { hostname } from 'node:os'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { Worker } from 'node:worker_threads'
import { makeFolder, remove, whenFree } from './disk'

/** The process that works with a data folder. */
interface Holder {
  pid: number
  /** Tells it from a later process with the same number. */
  born: string
  /** Its computer, as several may share a home directory over the network. */
  host: string
  /** Where its server answers, once it does. */
  address: string | null
}

/** All that Windows tells of a process: another one may have got the number by now. */
const SOME_TIME = 'running'

function birthOf(pid: number): string | undefined {
  try {
    if (process.platform === 'linux')
      return readFileSync(`/proc/${pid}/stat`, 'utf8').split(') ').at(-1)?.split(' ')[19]
    if (process.platform === 'win32') return process.kill(pid, 0) ? SOME_TIME : undefined
    return (
      execFileSync('ps', ['-o', 'lstart=', '-p', String(pid)])
        .toString()
        .trim() || undefined
    )
  } catch (error) {
    // Windows hides what other people or an administrator have started.
    return (error as NodeJS.ErrnoException).code === 'EPERM' ? SOME_TIME : undefined
  }
}

function read(file: string): string | undefined {
  try {
    return readFileSync(file, 'utf8')
  } catch {
    return undefined
  }
}

function holderIn(text = ''): Holder | undefined {
  try {
    return JSON.parse(text) as Holder
  } catch {
    return undefined
  }
}

const fileIn = (folder: string) => join(folder, 'in-use.json')

/** Where nobody can see the process itself, this shows that it still runs. */
const TOUCH_MS = 2000
/** A slow disk may hold it up for a while. */
const SILENT_MS = 15_000
const LOOK_MS = 500

function touchedAt(file: string): number | undefined {
  try {
    // A folder on the network asks for news only when a file is opened.
    const opened = openSync(file, 'r')
    const { mtimeMs } = fstatSync(opened)
    closeSync(opened)
    return mtimeMs
  } catch {
    return undefined
  }
}

async function isTouched(file: string): Promise<boolean> {
  const last = touchedAt(file)
  for (let silent = 0; silent < SILENT_MS; silent += LOOK_MS) {
    await setTimeout(LOOK_MS)
    if (![last, undefined].includes(touchedAt(file))) return true
  }
  return false
}

async function isRunning({ pid, born, host }: Holder, file: string): Promise<boolean> {
  const birth = birthOf(pid)
  if (birth === SOME_TIME) return isTouched(file)
  return birth === born || (host !== hostname() && isTouched(file))
}

/** The name of a computer may change with its network. */
const isOfThisComputer = ({ pid, born, host }: Holder) =>
  host === hostname() || (born !== SOME_TIME && born === birthOf(pid))

/** The server of this computer that works with the folder, if there is one. */
export async function holderOf(folder: string): Promise<Holder | undefined> {
  const file = fileIn(folder)
  const holder = holderIn(read(file))
  return holder && isOfThisComputer(holder) && (await isRunning(holder, file)) ? holder : undefined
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
    remove(draft)
  }
  return true
}

/**
 * Removes what a process that has ended left behind. Several processes may try this at once: only
 * the first can move the old file. A later one may move the first one's new file by mistake, and
 * puts it back.
 */
function moveAway(file: string, left: string | undefined): boolean {
  const old = `${file}.${process.pid}`
  if (left === undefined || read(file) !== left) return false
  try {
    whenFree(() => renameSync(file, old))
  } catch {
    return false
  }
  const isOld = read(old) === left
  if (isOld) remove(old)
  else whenFree(() => renameSync(old, file))
  return isOld
}

/** Takes the file of a folder, unless the server that it names still runs. */
async function takeFile(file: string, text: string): Promise<boolean> {
  const left = read(file)
  const holder = holderIn(left)
  if (holder && (await isRunning(holder, file))) return false
  return putNew(file, text) || (moveAway(file, left) && putNew(file, text))
}

/** A thread of its own, as the database may keep the first one busy for long. */
let toucher: Worker | undefined

function setTouched(file: string, isHeld: boolean): void {
  toucher ??= new Worker(new URL('toucher.mjs', import.meta.url), { workerData: TOUCH_MS })
  toucher.unref()
  toucher.postMessage({ file, isHeld })
}

export interface Lock {
  announce(address: string): void
  release(): void
}

/**
 * Takes the folder for this process. With two in one folder, all that one of them wrote would be
 * lost without a word. What a process that ended has left behind doesn't count.
 */
export async function lockFolder(folder: string): Promise<Lock> {
  makeFolder(folder)
  const file = fileIn(folder)
  const own = { pid: process.pid, born: birthOf(process.pid) ?? '', host: hostname() }
  const textWith = (address: string | null) => JSON.stringify({ ...own, address })
  let text = textWith(null)
  if (!(await takeFile(file, text))) {
    const holder = holderIn(read(file))
    const place = !holder || isOfThisComputer(holder) ? '' : ` on the computer ${holder.host}`
    throw new Error(`Another server works with the folder ${folder}${place}`)
  }

  /** While a laptop is closed, it looks as if its server had ended. */
  const isLost = () => ![text, undefined].includes(read(file))
  const endIfLost = () => {
    if (!isLost()) return
    console.error(`Another server has taken over the folder ${folder}`)
    process.exit(1)
  }
  setTouched(file, true)
  const watching = setInterval(endIfLost, TOUCH_MS).unref()

  return {
    announce: (address) => {
      text = textWith(address)
      const draft = draftOf(file, text)
      whenFree(() => renameSync(draft, file))
    },
    release: () => {
      clearInterval(watching)
      setTouched(file, false)
      if (!isLost()) remove(file)
    },
  }
}
