import { once } from 'node:events'
import { readdirSync, readFileSync, rmSync, statfsSync } from 'node:fs'
import { open as openFile } from 'node:fs/promises'
import { join } from 'node:path'
import { setImmediate, setTimeout } from 'node:timers/promises'
import { PGlite } from '@electric-sql/pglite'
import { pgcrypto } from '@electric-sql/pglite/contrib/pgcrypto'
import pg from 'pg'
import { makeFolder, settle } from './disk'
import { LastingFiles } from './lastingFiles'

export type Row = Record<string, unknown>
export type Query = (text: string, values?: unknown[]) => Promise<Row[]>

/** PostgreSQL, wherever it runs. */
export interface Database {
  /** Everything that the work asks for happens, or nothing of it. */
  transaction<Result>(work: (query: Query) => Promise<Result>): Promise<Result>
  /** Runs a script of several commands as one transaction. */
  run(script: string): Promise<void>
  /** An empty message stands for all that may have been missed while the connection was lost. */
  listen(channel: string, hear: (message: string) => void): Promise<void>
  /** Gives back the room of what was deleted, and leaves nothing of it in the files. */
  clean(): Promise<void>
  /** Whether its disk has room for more. The embedded one would stand still on a full disk. */
  hasRoom(): boolean
  close(): Promise<void>
}

const here = import.meta.dirname
const migrations = join(here, '../supabase/migrations')

export const platformScript = () => readFileSync(join(here, 'platform.sql'), 'utf8')
export const changesScript = () => readFileSync(join(here, 'changes.sql'), 'utf8')

export function migrationScripts(): { name: string; text: string }[] {
  const names = readdirSync(migrations).filter((name) => name.endsWith('.sql'))
  return names.sort().map((name) => ({ name, text: readFileSync(join(migrations, name), 'utf8') }))
}

export function isDiskFull(error: unknown): boolean {
  const { code, message } = error as { code?: string; message?: string }
  return code === '53100' || /ENOSPC|no space left/i.test(message ?? '')
}

// The journal grows by 16 MB at a time.
const NEEDED_BYTES = 50_000_000

export function hasRoomIn(folder: string): boolean {
  const { bavail, bsize } = statfsSync(folder)
  return bavail * bsize > NEEDED_BYTES
}

/** What a parent deletes stays in the files until its table is written anew; also what was counted of it. */
const tablesOfPeople = `
  select string_agg(format('%I.%I', schemaname, relname), ', ') as names from pg_stat_all_tables
    where schemaname !~ '^(pg_toast|pg_catalog|information_schema)$' or relname = 'pg_statistic'`

/** Whether the disk lacks something that was written before. */
const isWaitingForDisk = `
  select pg_current_wal_insert_lsn() > pg_current_wal_flush_lsn() as is_so`
const waitForDisk = `select pg_logical_emit_message(false, '', '', true)`

/** One wait for the disk serves all that was written before it begins. */
function waitingTogether(database: PGlite): () => Promise<void> {
  let next: Promise<void> | undefined
  const wait = async () => {
    // First come the requests that have arrived: each would wait alone.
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
  /** Begins as this copy. */
  copied?: Blob
  /** Never waits for the disk: for a database that nobody needs before it is whole. */
  isDraft?: boolean
}

class FilesFailure extends Error {
  override readonly name = 'the database can neither read nor write its files'
}

/** More than a start of the embedded database opens at once. */
const NEEDED_HANDLES = 150

/** Fails where no handles are left: the program would take the whole process with it. */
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
    // Left by a power cut and half written, it would keep the database shut. Others are kept out by the lock.
    rmSync(join(folder, 'postmaster.pid'), { force: true })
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
        // Of the other ways to wait for the journal it has none.
        ...['-c', 'wal_sync_method=fsync'],
      ],
      ...(copied ? { loadDataDir: copied } : {}),
      // PostgreSQL would end here: what it holds in memory must not reach the disk any more.
      onStderr: (line) => {
        if (line.includes(' PANIC: ')) fail()
        return false
      },
    })
    // A file of its journal that is used again would still hold what was deleted.
    await database.exec('set wal_recycle = off')
    // Each write waits at its end, together with others.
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

  /** As after a power cut, it begins with what the disk holds: with all that was answered. */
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

  /** Whoever comes after a failure of the disk waits for the next start, and tries another one if it fails. */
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
          // The answer before it leaves first: a hundred of them at once would fill the memory.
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

const RETRY_MS = 1000
const STATEMENT_TIMEOUT_MS = 20_000

/** Hears of changes on a connection of its own, which comes back when it is lost. */
function openListener(address: string) {
  let client: pg.Client | undefined
  let isClosed = false

  async function connect(channel: string, hear: (message: string) => void): Promise<pg.Client> {
    const fresh = new pg.Client({ connectionString: address, keepAlive: true })
    fresh.on('error', () => fresh.end().catch(() => {}))
    fresh.on('notification', ({ payload }) => hear(payload ?? ''))
    await fresh.connect()
    await fresh.query(`listen ${pg.escapeIdentifier(channel)}`)
    return fresh
  }

  async function keep(channel: string, hear: (message: string) => void): Promise<void> {
    while (!isClosed) {
      if (client) await once(client, 'end').catch(() => {})
      client = undefined
      if (isClosed) return
      await setTimeout(RETRY_MS)
      client = await connect(channel, hear).catch(() => undefined)
      if (client) hear('')
    }
  }

  return {
    listen: async (channel: string, hear: (message: string) => void) => {
      client = await connect(channel, hear)
      keep(channel, hear)
    },
    close: async () => {
      isClosed = true
      await client?.end()
    },
  }
}

/** A PostgreSQL server of its own. */
export function openServer(address: string): Database {
  const pool = new pg.Pool({
    connectionString: address,
    max: 10,
    options: `-c timezone=UTC -c statement_timeout=${STATEMENT_TIMEOUT_MS}`,
  })
  // An idle connection that breaks is replaced at the next request.
  pool.on('error', () => {})
  const changes = openListener(address)
  return {
    transaction: async (work) => {
      const client = await pool.connect()
      let failure: Error | undefined
      try {
        await client.query('begin')
        const result = await work(async (text, values) => (await client.query(text, values)).rows)
        await client.query('commit')
        return result
      } catch (error) {
        await client.query('rollback').catch((broken: Error) => {
          failure = broken
        })
        throw error
      } finally {
        client.release(failure)
      }
    },
    run: async (script) => {
      await pool.query(script)
    },
    listen: changes.listen,
    // Such a server does this by itself.
    clean: async () => {},
    hasRoom: () => true,
    close: async () => {
      await changes.close()
      await pool.end()
    },
  }
}

async function appliedMigrations(database: Database): Promise<Set<unknown> | undefined> {
  return database.transaction(async (query) => {
    const [known] = await query(`select to_regclass('auth.migrations') is not null as is_there`)
    if (!known?.is_there) return undefined
    return new Set((await query('select name from auth.migrations')).map(({ name }) => name))
  })
}

/** Brings a database to the newest migration. Before each change of old data, `keep` may copy it. */
export async function migrate(database: Database, keep = async () => {}): Promise<void> {
  const applied = await appliedMigrations(database)
  if (!applied) await database.run(platformScript())
  const missing = migrationScripts().filter(({ name }) => !applied?.has(name))
  if (applied && missing.length > 0) await keep()
  for (const { name, text } of missing) {
    await database.run(`${text}\ninsert into auth.migrations (name) values ('${name}');`)
  }
  await database.run(changesScript())
}

/** Makes the files of a new embedded database, and waits for the disk once, at the end. */
export async function createDatabase(folder: string): Promise<void> {
  const database = await openEmbedded(folder, { isDraft: true })
  await migrate(database)
  // The patterns for further databases are more than half of its files, and each is a wait for the disk.
  await database.run('update pg_database set datistemplate = false')
  for (const pattern of ['template0', 'template1']) await database.run(`drop database ${pattern}`)
  await database.close()
  await settle(folder)
}
