import { open as openFile } from 'node:fs/promises'
import { join } from 'node:path'
import { setImmediate, setTimeout } from 'node:timers/promises'
import { PGlite } from '@electric-sql/pglite'
import { pgcrypto } from '@electric-sql/pglite/contrib/pgcrypto'
import { type Database, hasRoomIn, migrate, type Query, type Row } from './database'
import { makeFolder, remove, syncTree } from './disk'
import { LastingFiles } from './lastingFiles'

/**
 * The tables that may hold something about people, also PostgreSQL's own statistics. What a parent
 * deletes stays in their files until they are written anew.
 */
const tablesOfPeople = `
  select string_agg(format('%I.%I', schemaname, relname), ', ') as names from pg_stat_all_tables
    where schemaname !~ '^(pg_toast|pg_catalog|information_schema)$' or relname = 'pg_statistic'`

/** Whether the disk lacks something that was written before. */
const isWaitingForDisk = `
  select pg_current_wal_insert_lsn() > pg_current_wal_flush_lsn() as is_so`
const waitForDisk = `select pg_logical_emit_message(false, '', '', true)`

/** Lets writes that end at about the same time share one wait for the disk. */
function waitingTogether(database: PGlite): () => Promise<void> {
  let next: Promise<void> | undefined
  const wait = async () => {
    // Lets the requests that have arrived write first: else each would wait alone.
    await setImmediate()
    await database.transaction(async (open) => {
      next = undefined
      await open.query(waitForDisk)
    })
  }
  const forget = (error: unknown) => {
    next = undefined
    throw error
  }
  return () => {
    next ??= wait().catch(forget)
    return next
  }
}

const LONG_TEXT = 100_000
const isLongRow = (row: Row) =>
  Object.values(row).some((value) => typeof value === 'string' && value.length > LONG_TEXT)

interface EmbeddedOptions {
  /** The database begins as this copy of another one. */
  copied?: Blob
  /** Never waits for the disk: for a database that nobody uses before it is complete. */
  isDraft?: boolean
}

const RETRY_MS = 1000

class FilesFailure extends Error {
  override readonly name = 'the database can neither read nor write its files'
}

/** A start of the embedded database opens fewer files than these at once. */
const NEEDED_HANDLES = 150

/** Fails if no file handles are left: without them the database would end the whole process. */
async function demandHandles(folder: string): Promise<void> {
  const opening = Array.from({ length: NEEDED_HANDLES }, () => openFile(join(folder, 'PG_VERSION')))
  const opened = await Promise.allSettled(opening)
  for (const handle of opened) if (handle.status === 'fulfilled') await handle.value.close()
  if (opened.some(({ status }) => status === 'rejected')) throw new FilesFailure()
}

/** The embedded database from one start to its end, or until it can't work with its files. */
interface Program {
  database: PGlite
  beOnDisk(): Promise<void>
  hasFailed(): boolean
}

async function start(
  folder: string | undefined,
  { copied, isDraft = false }: EmbeddedOptions,
): Promise<Program> {
  if (folder) {
    makeFolder(folder)
    // A power cut may leave this file half written, and PostgreSQL would refuse to start. It isn't
    // needed: the folder's own lock keeps other processes out.
    remove(join(folder, 'postmaster.pid'))
  }
  const files = folder ? new LastingFiles(folder) : undefined
  let hasFailed = false
  const fail = () => {
    hasFailed = true
    files?.cutOff()
  }
  const open = async () => {
    const database = await PGlite.create({
      extensions: { pgcrypto },
      ...(files ? { fs: files } : {}),
      startParams: [
        ...PGlite.defaultStartParams.filter((param) => param !== '-F' || isDraft),
        // The only way to wait for the journal that it has been built with.
        ...['-c', 'wal_sync_method=fsync'],
      ],
      ...(copied ? { loadDataDir: copied } : {}),
      // PostgreSQL would end its process here. This one goes on, so what the database holds in
      // memory must not reach the disk any more.
      onStderr: (line) => {
        if (line.includes(' PANIC: ')) fail()
        return false
      },
    })
    // PostgreSQL would use old files of its journal again, which still hold what was deleted.
    await database.exec('set wal_recycle = off')
    // `beOnDisk` waits instead, for several writes together.
    await database.exec('set synchronous_commit = off')
    return database
  }
  const database = await open().catch((error: unknown) => {
    fail()
    throw error
  })
  return { database, beOnDisk: waitingTogether(database), hasFailed: () => hasFailed }
}

/** The database inside this process: its files in a folder, else in memory. */
export async function openEmbedded(
  folder?: string,
  options: EmbeddedOptions = {},
): Promise<Database & { dump(): Promise<Blob> }> {
  let program = await start(folder, options)
  let next: Promise<Program> | undefined
  const listeners: Parameters<Database['listen']>[] = []
  const hasRoom = () => !folder || hasRoomIn(folder)

  const failure = () => (hasRoom() ? new FilesFailure() : new Error('no space left'))

  /** Starts the database again, as after a power cut: the disk holds all that was ever answered. */
  async function startAnew(): Promise<Program> {
    await setTimeout(RETRY_MS)
    if (folder) await demandHandles(folder)
    const fresh = await start(folder, {}).catch(() => {
      throw failure()
    })
    for (const listener of listeners) await fresh.database.listen(...listener)
    program = fresh
    for (const [, hear] of listeners) hear('')
    return fresh
  }

  /**
   * After a failure of the disk the next request starts the database again, and others wait for it.
   */
  async function use<Result>(work: (program: Program) => Promise<Result>): Promise<Result> {
    if (program.hasFailed())
      next ??= startAnew().finally(() => {
        next = undefined
      })
    const used = await (next ?? program)
    try {
      return await work(used)
    } catch (error) {
      throw used.hasFailed() ? failure() : error
    }
  }

  return {
    transaction: (work) =>
      use(async ({ database, beOnDisk }) => {
        const { result, isWaiting } = await database.transaction(async (open) => {
          let isLong = false
          const query: Query = async (text, values) => {
            const { rows } = await open.query<Row>(text, values)
            isLong ||= rows.some(isLongRow)
            return rows
          }
          const result = await work(query)
          const [found] = await query(isWaitingForDisk)
          // Lets the previous answer leave first: a hundred long ones at once would fill the
          // memory.
          if (isLong) await setImmediate()
          return { result, isWaiting: found?.is_so }
        })
        if (isWaiting) await beOnDisk()
        return result
      }),
    run: (script) =>
      use(async ({ database, beOnDisk }) => {
        await database.exec(script)
        await beOnDisk()
      }),
    listen: async (channel, hear) => {
      await use(({ database }) => database.listen(channel, hear))
      listeners.push([channel, hear])
    },
    clean: () =>
      use(async ({ database }) => {
        const [found] = (await database.query<{ names: string }>(tablesOfPeople)).rows
        await database.exec('vacuum')
        await database.exec(`vacuum (full, analyze) ${found?.names}`)
        await database.exec('select pg_switch_wal()')
        await database.exec('checkpoint')
      }),
    hasRoom,
    close: async () => {
      await next?.catch(() => {})
      if (!program.hasFailed()) await program.database.close()
    },
    dump: () => use(({ database }) => database.dumpDataDir('none')),
  }
}

/** Makes the files of a new embedded database, and waits for the disk once, at the end. */
export async function createDatabase(folder: string): Promise<void> {
  const database = await openEmbedded(folder, { isDraft: true })
  await migrate(database)
  // The templates for further databases are more than half of all files, and each file costs a
  // wait.
  await database.run('update pg_database set datistemplate = false')
  for (const pattern of ['template0', 'template1']) await database.run(`drop database ${pattern}`)
  await database.close()
  await syncTree(folder)
}
