import fs, { type BigIntStats } from 'node:fs'
import { open } from 'node:fs/promises'
import { syncBuiltinESMExports } from 'node:module'
import { join } from 'node:path'
import type { seededRandom } from '@tuvo/kiremo'

type Random = ReturnType<typeof seededRandom>
/** The names in a folder, each with its file. */
type Names = Map<string, string>

const BLOCK = 4096
const EMPTY = Buffer.alloc(0)

// A new file may get the number of a deleted one.
const idOf = ({ ino, birthtimeNs }: BigIntStats) => `${ino} ${birthtimeNs}`
const statOf = (path: string) => fs.lstatSync(path, { bigint: true })
const readNames = (folder: string): Names =>
  new Map(fs.readdirSync(folder).map((name) => [name, idOf(statOf(join(folder, name)))]))

/**
 * Imitates the disk below a folder, for power cuts: all that somebody has waited for (`fsync`) is
 * on it, and perhaps some of the rest.
 */
export class TestDisk {
  private readonly root: string
  private readonly files = new Map<string, Buffer>()
  private readonly folders = new Map<string, Names>()
  private readonly paths = new Map<string, string>()
  readonly unwatch: () => void
  /** Called when somebody begins to wait for the disk. */
  onWait = () => {}

  private constructor(root: string, unwatch: () => void) {
    this.root = root
    this.unwatch = unwatch
    this.keep(root)
    for (const path of fs.readdirSync(root, { recursive: true }))
      this.keep(join(root, String(path)))
  }

  /** Watches what this process waits for. What is in the folder already counts as on the disk. */
  static async watch(root: string): Promise<TestDisk> {
    const { fsyncSync } = fs
    const opened = await open(root)
    const handles = Object.getPrototypeOf(opened) as typeof opened
    const { sync } = handles
    await opened.close()
    const disk = new TestDisk(root, () => {
      fs.fsyncSync = fsyncSync
      handles.sync = sync
      syncBuiltinESMExports()
    })
    fs.fsyncSync = (file) => disk.noteSynced(file)
    handles.sync = async function () {
      disk.noteSynced(this.fd)
    }
    syncBuiltinESMExports()
    return disk
  }

  private noteSynced(file: number): void {
    this.onWait()
    const id = idOf(fs.fstatSync(file, { bigint: true }))
    const path = this.pathOf(id)
    if (path) this.keep(path)
  }

  private pathOf(id: string): string | undefined {
    const known = this.paths.get(id)
    if (known && fs.existsSync(known) && idOf(statOf(known)) === id) return known
    this.paths.clear()
    for (const name of ['', ...fs.readdirSync(this.root, { recursive: true, encoding: 'utf8' })]) {
      const path = join(this.root, name)
      this.paths.set(idOf(statOf(path)), path)
    }
    return this.paths.get(id)
  }

  private keep(path: string): void {
    const stat = statOf(path)
    if (stat.isDirectory()) this.folders.set(idOf(stat), readNames(path))
    else this.files.set(idOf(stat), fs.readFileSync(path))
  }

  /** Writes what a power cut at this moment may leave: any part of what nobody has waited for. */
  cut(target: string, random: Random): void {
    this.copyFolder(idOf(statOf(this.root)), this.root, target, random)
  }

  private copyFolder(id: string, source: string | undefined, target: string, random: Random): void {
    const settled: Names = this.folders.get(id) ?? new Map()
    const present = source ? readNames(source) : settled
    const names = random() < 0.5 ? settled : present
    fs.mkdirSync(target)
    for (const [name, file] of names) {
      const path = source && present.get(name) === file ? join(source, name) : undefined
      const isFolder = path ? statOf(path).isDirectory() : this.folders.has(file)
      if (isFolder) this.copyFolder(file, path, join(target, name), random)
      else fs.writeFileSync(join(target, name), this.remains(file, path, random))
    }
  }

  private remains(id: string, path: string | undefined, random: Random): Buffer {
    const settled = this.files.get(id) ?? EMPTY
    const present = path ? fs.readFileSync(path) : settled
    if (present.equals(settled)) return settled
    const left = Buffer.alloc(random() < 0.5 ? present.length : settled.length)
    for (let at = 0; at < left.length; at += BLOCK) {
      const end = Math.min(at + BLOCK, left.length)
      left.set((random() < 0.5 ? settled : present).subarray(at, end), at)
    }
    return left
  }
}
