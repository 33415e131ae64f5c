import {
  closeSync,
  existsSync,
  fsyncSync,
  mkdirSync,
  openSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { open, readdir } from 'node:fs/promises'
import { dirname, join, resolve } from 'node:path'

// The system takes what is written and brings it to the disk up to half a minute later. A power cut
// before that loses it, unless somebody has waited for the disk (`fsync`). The name of a new file
// is part of its folder, which needs a wait of its own.

/** Windows can't wait for a folder, and needn't: it keeps folders in order by itself. */
export const canSyncFolders = process.platform !== 'win32'

/** Some shared folders can't wait, either. They work all the same, only less safely. */
function ignoreUnsupported(error: unknown): void {
  if ((error as NodeJS.ErrnoException).code !== 'EINVAL') throw error
}

/** Waits until the disk holds what was made, renamed and removed in an opened folder. */
export function syncOpenedFolder(folder: number): void {
  try {
    fsyncSync(folder)
  } catch (error) {
    ignoreUnsupported(error)
  }
}

/** The same for a folder that isn't open. */
function syncFolder(folder: string): void {
  if (!canSyncFolders) return
  const opened = openSync(folder, 'r')
  try {
    syncOpenedFolder(opened)
  } finally {
    closeSync(opened)
  }
}

/** Makes a folder that only its owner may open, unless it is there. */
export function makeFolder(folder: string): void {
  const path = resolve(folder)
  const first = mkdirSync(path, { recursive: true, mode: 0o700 })
  if (!first || !canSyncFolders) return
  for (let made = path; made !== dirname(first); made = dirname(made)) syncFolder(dirname(made))
}

/** A slow disk takes hardly longer to wait for many files at once than for one. */
const WAITS_AT_ONCE = 64

/** Waits until the disk holds a folder with all that is in it. */
export async function syncTree(folder: string): Promise<void> {
  const entries = await readdir(folder, { recursive: true, withFileTypes: true })
  const waiting = entries
    .filter((entry) => entry.isFile() || (entry.isDirectory() && canSyncFolders))
    .map((entry) => join(entry.parentPath, entry.name))
  const waitInTurn = async () => {
    for (let path = waiting.pop(); path; path = waiting.pop()) {
      // Windows waits only for files that may be written.
      const opened = await open(path, canSyncFolders ? 'r' : 'r+')
      await opened
        .sync()
        .catch(ignoreUnsupported)
        .finally(() => opened.close())
    }
  }
  await Promise.all(Array.from({ length: WAITS_AT_ONCE }, waitInTurn))
  syncFolder(folder)
}

const RETRY_MS = 100
const MOST_TRIES = 100
const nap = new Int32Array(new SharedArrayBuffer(4))

const isHeld = (error: unknown) =>
  ['EPERM', 'EACCES', 'EBUSY', 'ENOTEMPTY'].includes((error as NodeJS.ErrnoException).code ?? '')

/**
 * Renames or removes files as soon as that is possible: Windows refuses it while a virus scanner or
 * its own search reads one of them.
 */
export function whenFree(work: () => void): void {
  for (let tries = 1; ; tries++)
    try {
      work()
      return
    } catch (error) {
      if (canSyncFolders || !isHeld(error) || tries === MOST_TRIES) throw error
      Atomics.wait(nap, 0, 0, RETRY_MS)
    }
}

/** Removes a file or a folder with all that is in it, if it is there. */
export const remove = (path: string): void =>
  whenFree(() => rmSync(path, { recursive: true, force: true }))

/** Renames a file or a folder that is on the disk already, and waits until the new name is, too. */
export function renameForGood(from: string, to: string): void {
  whenFree(() => renameSync(from, to))
  syncFolder(dirname(to))
}

/** Writes a secret of the data folder so that it is there whole or not at all, also after a power cut. */
export function writeWhole(file: string, text: string): void {
  // Bytes, because Node ignores `flush` for a text.
  writeFileSync(`${file}.new`, Buffer.from(text), { mode: 0o600, flush: true })
  renameForGood(`${file}.new`, file)
}

/** The text of such a file; nothing when it is missing or a power cut has emptied it. */
export function readWhole(file: string): string | undefined {
  const text = existsSync(file) ? readFileSync(file, 'utf8').replaceAll('\0', '') : ''
  return text || undefined
}
