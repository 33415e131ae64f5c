import { closeSync, fsyncSync, openSync } from 'node:fs'
import { NodeFS } from '@electric-sql/pglite/nodefs'
import { canWaitForFolders, settleOpened } from './disk'

/** A file or a folder, as the embedded database sees it. */
interface Entry {
  mode: number
  parent: Entry
}

/** The parts of the embedded database's program that are changed here. */
interface Program {
  FS: {
    ErrnoError: new (number: number) => Error
    /** All that is open, also what isn't a file on the disk. */
    streams: ({ nfd?: number } | null)[]
    isDir(mode: number): boolean
    lookupNode(folder: Entry, name: string): Entry
    destroyNode(entry: Entry): void
  }
  NODEFS: {
    node_ops: { mknod(folder: Entry, name: string, ...about: number[]): Entry }
    stream_ops: { fsync?(opened: { node: Entry; nfd: number; flags: number }): number }
    realPath(entry: Entry): string
    tryFSOperation(work: () => void): void
  }
}

/** The bits by which a file was opened for writing. */
const WRITABLE = 0b11
/** The number by which the program knows a failure of the disk. */
const EIO = 29

/** Answers how to take the disk away from the program. */
function mend({ FS, NODEFS }: Program): () => void {
  const { mknod } = NODEFS.node_ops
  /** Folders whose new files have no lasting names yet, opened: it may happen that no handle is left later. */
  const changed = new Map<Entry, number>()

  const noteChange = (folder: Entry) => {
    if (canWaitForFolders && !changed.has(folder))
      changed.set(folder, openSync(NODEFS.realPath(folder), 'r'))
  }

  NODEFS.node_ops.mknod = (folder, name, ...about) => {
    NODEFS.tryFSOperation(() => noteChange(folder))
    try {
      return mknod(folder, name, ...about)
    } catch (error) {
      // It would take this file for made from now on, and never make it.
      FS.destroyNode(FS.lookupNode(folder, name))
      throw error
    }
  }

  const settleNewNames = (folder: Entry) => {
    const opened = changed.get(folder)
    if (opened === undefined) return
    settleOpened(opened)
    changed.delete(folder)
    closeSync(opened)
  }

  NODEFS.stream_ops.fsync = ({ node, nfd, flags }) => {
    const isFolder = FS.isDir(node.mode)
    // After a power cut it first looks through all files, as a hint that it will soon wait for them.
    if (!isFolder && (flags & WRITABLE) === 0) return 0
    NODEFS.tryFSOperation(() => {
      if (!isFolder) settleNewNames(node.parent)
      if (!isFolder || canWaitForFolders) fsyncSync(nfd)
    })
    return 0
  }

  return () => {
    NODEFS.tryFSOperation = () => {
      throw new FS.ErrnoError(EIO)
    }
    const handles = FS.streams.flatMap((stream) => stream?.nfd ?? [])
    for (const handle of new Set([...handles, ...changed.values()])) letGo(handle)
  }
}

/** Where the disk fails here, too, the handle is free all the same. */
function letGo(handle: number): void {
  try {
    closeSync(handle)
  } catch {}
}

/**
 * The files of an embedded database. By itself it never waits for the disk: after a power cut half a
 * minute later its journal can be gone before what the journal was for has arrived.
 */
export class LastingFiles extends NodeFS {
  private takeAway: (() => void) | undefined

  override async init(...[database, options]: Parameters<NodeFS['init']>) {
    const { emscriptenOpts } = await super.init(database, options)
    // The package tells no types of its file systems.
    const mendFiles = (program: unknown) => {
      this.takeAway = mend(program as Program)
    }
    const preRun = [...(emscriptenOpts.preRun ?? []), mendFiles]
    return { emscriptenOpts: { ...emscriptenOpts, preRun } }
  }

  /** From now on the database can neither read nor change them. */
  cutOff(): void {
    this.takeAway?.()
    this.takeAway = undefined
  }
}
