import { once } from 'node:events'
import { readdirSync, readFileSync, statfsSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import pg from 'pg'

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
  /** Gives back the room of deleted rows, and removes what is left of them in the files. */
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

const RETRY_MS = 1000
/**
 * How soon the system looks whether the other end is still there. By itself it does so after two
 * hours, and until then no lesson would hear of any change.
 */
const LOOK_MS = 10_000
const STATEMENT_TIMEOUT_MS = 20_000

/** Hears of changes on a connection of its own, which comes back when it is lost. */
function openListener(address: string) {
  let client: pg.Client | undefined
  let isClosed = false

  async function connect(channel: string, hear: (message: string) => void): Promise<pg.Client> {
    const watched = { keepAlive: true, keepAliveInitialDelayMillis: LOOK_MS }
    const fresh = new pg.Client({ connectionString: address, ...watched })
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
  // A connection that breaks is replaced at the next request. The pool itself only hears of idle
  // ones: an error of one in use that nobody hears would end the whole process.
  pool.on('error', () => {})
  pool.on('connect', (client) => client.on('error', () => {}))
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
    // A PostgreSQL server cleans up by itself.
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
