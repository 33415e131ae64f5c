import { createHash, randomUUID } from 'node:crypto'
import { existsSync, openAsBlob, renameSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import pg from 'pg'
import {
  changesScript,
  type Database,
  migrate,
  migrationScripts,
  openServer,
  platformScript,
} from './database'
import { openEmbedded } from './embedded'
import { type Lock, lockFolder } from './lock'
import { type RunningServer, type ServerOptions, startServer } from './server'
import { makeKeys } from './tokens'

const WAIT_MS = 200
const cache = join(import.meta.dirname, '../node_modules/.cache/ravelo')

function scriptsMark(): string {
  const scripts = [platformScript(), ...migrationScripts().map(({ text }) => text), changesScript()]
  return createHash('sha256').update(scripts.join('\n')).digest('hex').slice(0, 16)
}

const tryLock = (folder: string): Promise<Lock | undefined> =>
  lockFolder(folder).catch(() => undefined)

async function makeDump(file: string): Promise<void> {
  const fresh = await openEmbedded()
  await migrate(fresh)
  const dump = await fresh.dump()
  await fresh.close()
  writeFileSync(`${file}.unfinished`, Buffer.from(await dump.arrayBuffer()))
  renameSync(`${file}.unfinished`, file)
}

/**
 * Making a database takes seconds, copying one a moment. It is made once for each set of scripts,
 * by the first of all test processes that needs it.
 */
export async function embeddedCopy(folder?: string): Promise<Database> {
  const file = join(cache, `${scriptsMark()}.tar`)
  while (!existsSync(file)) {
    const lock = await tryLock(`${file}.making`)
    if (!lock) await setTimeout(WAIT_MS)
    else if (!existsSync(file)) await makeDump(file).finally(lock.release)
    else lock.release()
  }
  return openEmbedded(folder, { copied: await openAsBlob(file) })
}

async function onServer<Result>(address: string, work: (client: pg.Client) => Promise<Result>) {
  const client = new pg.Client({ connectionString: address })
  await client.connect()
  try {
    return await work(client)
  } finally {
    await client.end()
  }
}

function databaseAddress(address: string, name: string): string {
  const url = new URL(address)
  url.pathname = `/${name}`
  return url.href
}

/** A database of its own on the given server, gone once it is closed. */
async function serverCopy(address: string): Promise<Database> {
  const template = `ravelo_${scriptsMark()}`
  const name = `ravelo_test_${randomUUID().replaceAll('-', '')}`
  await onServer(address, async (client) => {
    await client.query('select pg_advisory_lock(1)')
    const { rowCount } = await client.query('select from pg_database where datname = $1', [
      template,
    ])
    if (rowCount === 0) {
      await client.query(`create database ${template}_new`)
      const fresh = openServer(databaseAddress(address, `${template}_new`))
      await migrate(fresh)
      await fresh.close()
      await client.query(`alter database ${template}_new rename to ${template}`)
    }
    await client.query(`create database ${name} template ${template}`)
  })
  const database = openServer(databaseAddress(address, name))
  return {
    ...database,
    close: async () => {
      await database.close()
      await onServer(address, (client) => client.query(`drop database ${name} with (force)`))
    },
  }
}

export interface TestServer extends RunningServer {
  database: Database
  /** Signs the access tokens. */
  secret: string
  /** An invite code for one more teacher. */
  newInvite(): Promise<string>
}

/**
 * A server over an empty database of its own, for tests: embedded in memory, or on the PostgreSQL
 * of DATABASE_URL when that is set.
 *
 *     const server = await startTestServer()
 *     const config = { url: server.address, anonKey: server.publicKey }
 *     … await server.close()
 */
export async function startTestServer(options: Partial<ServerOptions> = {}): Promise<TestServer> {
  const address = process.env.DATABASE_URL
  const database = options.database ?? (await (address ? serverCopy(address) : embeddedCopy()))
  const keys = makeKeys()
  const server = await startServer({ keys, port: 0, ...options, database })
  return {
    ...server,
    database,
    secret: (options.keys ?? keys).secret,
    newInvite: async () => {
      const [row] = await database.transaction((query) =>
        query('select public.new_invite() as code'),
      )
      return row?.code as string
    },
  }
}
