import { closeSync, fsyncSync, openSync, renameSync, unlinkSync } from 'node:fs'
import { join } from 'node:path'
import { NodeFS } from '@electric-sql/pglite/nodefs'
import { canSyncFolders, syncOpenedFolder, whenFree } from './disk'

/** A file or a folder, as the embedded database sees it. */
interface Entry {
  mode: number
  parent: Entry
  name: string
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
    node_ops: {
      mknod(folder: Entry, name: string, ...about: number[]): Entry
      rename(entry: Entry, folder: Entry, name: string): void
      unlink(folder: Entry, name: string): void
    }
    stream_ops: { fsync?(opened: { node: Entry; nfd: number; flags: number }): number }
    realPath(entry: Entry): string
    tryFSOperation(work: () => void): void
  }
}

/** The bits by which a file was opened for writing. */
const WRITABLE = 0b11
/** The number by which the program knows a failure of the disk. */
const EIO = 29

/** Makes the program wait for the disk. Answers a function that cuts it off from its files. */
function makeLasting({ FS, NODEFS }: Program): () => void {
  const { mknod } = NODEFS.node_ops
  /**
   * Folders with new names that aren't on the disk yet. They are opened at once, as later there may
   * be no handle left.
   */
  const changed = new Map<Entry, number>()

  const noteChange = (folder: Entry) => {
    if (canSyncFolders && !changed.has(folder))
      changed.set(folder, openSync(NODEFS.realPath(folder), 'r'))
  }

  NODEFS.node_ops.mknod = (folder, name, ...about) => {
    NODEFS.tryFSOperation(() => noteChange(folder))
    try {
      return mknod(folder, name, ...about)
    } catch (error) {
      // The program has noted the file as made: without this it would never try again.
      FS.destroyNode(FS.lookupNode(folder, name))
      throw error
    }
  }

  const pathOf = (folder: Entry, name: string) => join(NODEFS.realPath(folder), name)

  NODEFS.node_ops.rename = (entry, folder, name) => {
    const [from, to] = [NODEFS.realPath(entry), pathOf(folder, name)]
    NODEFS.tryFSOperation(() => whenFree(() => renameSync(from, to)))
    entry.name = name
  }

  NODEFS.node_ops.unlink = (folder, name) => {
    const path = pathOf(folder, name)
    NODEFS.tryFSOperation(() => whenFree(() => unlinkSync(path)))
  }

  const syncNewNames = (folder: Entry) => {
    const opened = changed.get(folder)
    if (opened === undefined) return
    syncOpenedFolder(opened)
    changed.delete(folder)
    closeSync(opened)
  }

  NODEFS.stream_ops.fsync = ({ node, nfd, flags }) => {
    const isFolder = FS.isDir(node.mode)
    // After a power cut PostgreSQL first asks this for every file that it only reads. That is just
    // a hint for the system, and the real waits follow.
    if (!isFolder && (flags & WRITABLE) === 0) return 0
    NODEFS.tryFSOperation(() => {
      if (!isFolder) syncNewNames(node.parent)
      if (!isFolder || canSyncFolders) fsyncSync(nfd)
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

/** Closes a handle. It is free afterwards even where the disk reports a failure. */
function letGo(handle: number): void {
  try {
    closeSync(handle)
  } catch {}
}

/**
 * The files of an embedded database that waits for the disk. By itself its program never does: a
 * power cut could then lose a change together with the journal that would restore it.
 */
export class LastingFiles extends NodeFS {
  private takeAway: (() => void) | undefined

  override async init(...[database, options]: Parameters<NodeFS['init']>) {
    const { emscriptenOpts } = await super.init(database, options)
    // The package has no types for its file systems.
    const changeProgram = (program: unknown) => {
      this.takeAway = makeLasting(program as Program)
    }
    const preRun = [...(emscriptenOpts.preRun ?? []), changeProgram]
    return { emscriptenOpts: { ...emscriptenOpts, preRun } }
  }

  /** From now on the database can neither read nor change them. */
  cutOff(): void {
    this.takeAway?.()
    this.takeAway = undefined
  }
}
