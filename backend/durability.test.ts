import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import fs, {
  cpSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs'
import { syncBuiltinESMExports } from 'node:module'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createSecureContext } from 'node:tls'
import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { ownCertificate } from './certificate'
import type { Database } from './database'
import { openEmbedded } from './embedded'
import { openHome } from './home'
import { lockFolder } from './lock'
import { ask, openClass, signInWithCard, signUp, signUpTeacher } from './testClient'
import { embeddedCopy, startTestServer } from './testServer'
import { keysIn } from './tokens'
import { copyFiles } from './upkeep'

const ROUNDS = 2
// A PostgreSQL server looks after its own files.
const test = it.skipIf(process.env.DATABASE_URL)
const root = join(import.meta.dirname, '..')
const folder = mkdtempSync(join(tmpdir(), 'ravelo-'))
const running = new Set<ChildProcess>()

beforeAll(async () => {
  const database = await embeddedCopy(join(folder, 'database'))
  await database.close()
})
afterAll(() => {
  for (const server of running) server.kill('SIGKILL')
  rmSync(folder, { recursive: true })
})

function start() {
  const program = [join(root, 'tools/run.mjs'), 'backend/testHome.ts', folder]
  const server = spawn(process.execPath, program, { cwd: root })
  running.add(server)
  server.once('exit', () => running.delete(server))
  return server
}

async function firstLine(server: ChildProcess) {
  const [line] = await once(server.stdout!, 'data')
  return JSON.parse(String(line)) as { address: string; publicKey: string }
}

const newUser = 'insert into auth.users (is_anonymous) values (true) returning id'

const missingIn = (database: Database, ids: string[]) =>
  database.transaction((query) =>
    query('select id from unnest($1::uuid[]) id where id not in (select id from auth.users)', [
      ids,
    ]),
  )

test('keeps every answered write when it is ended in the middle of others', async () => {
  const written: string[] = []
  for (let round = 1; round <= ROUNDS; round++) {
    const server = start()
    const ended = once(server, 'exit')
    const place = await firstLine(server)
    const write = async () => {
      for (;;) {
        const { body } = await ask(place, '', ['POST', '/auth/v1/signup', { data: {} }])
        written.push(body.user.id)
        if (written.length === 50 * round) server.kill('SIGKILL')
      }
    }
    await Promise.all(Array.from({ length: 6 }, () => write().catch(() => {})))
    await ended
  }
  const { database, close } = await openHome(folder)
  expect(written.length).toBeGreaterThanOrEqual(50 * ROUNDS)
  expect(await missingIn(database, written)).toEqual([])
  await close()
}, 240_000)

test('copies its files while others write, and opens the copy', async () => {
  const { database, copy, close } = await openHome(folder)
  const add = () => database.transaction((query) => query(newUser))
  const before = await Promise.all(Array.from({ length: 50 }, add))
  await Promise.all([copy(), ...Array.from({ length: 50 }, add)])
  await close()
  const [day = ''] = readdirSync(join(folder, 'copies'))
  const copied = await openEmbedded(join(folder, 'copies', day))
  const ids = before.map(([row]) => row?.id as string)
  expect(await missingIn(copied, ids)).toEqual([])
  await copied.close()
})

test('gives no revision twice after it went back to a copy', async () => {
  const files = join(folder, 'database')
  const openAndCount = async () => {
    const { database, close } = await openHome(folder)
    const [row] = await database.transaction((query) =>
      query(`select nextval('app.revisions')::integer as revision`),
    )
    await close()
    return row!.revision as number
  }
  const [day = ''] = readdirSync(join(folder, 'copies'))
  const last = await openAndCount()
  rmSync(files, { recursive: true })
  cpSync(join(folder, 'copies', day), files, { recursive: true })
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60_000 })
  const next = await openAndCount().finally(() => vi.useRealTimers())
  expect(next).toBeGreaterThan(last + 30)
})

/** A day, seen from today, as copies are named. */
const dayBefore = (days: number) =>
  new Date(Date.now() - days * 86_400_000).toISOString().slice(0, 10)

test('keeps the copies of seven days, however many there are, and none that failed', async () => {
  const copies = join(folder, 'some-copies')
  const kept = [`${dayBefore(1)}T10.00`, `${dayBefore(1)}T11.00`]
  kept.push(...[1, 2, 3, 4, 5, 6].map(dayBefore))
  const old = [dayBefore(7), `${dayBefore(8)}T10.00`, dayBefore(40)]
  for (const name of [...kept, ...old]) mkdirSync(join(copies, name), { recursive: true })
  const database = await embeddedCopy()
  const files = join(folder, 'database')
  const full: Database = {
    ...database,
    transaction: async (work) => {
      await database.transaction(work)
      throw new Error('ENOSPC: no space left on device')
    },
  }
  await expect(copyFiles(full, files, copies)).rejects.toThrow('ENOSPC')
  expect(readdirSync(copies).sort()).toEqual([...kept].sort())
  await copyFiles(database, files, copies)
  expect(readdirSync(copies).sort()).toEqual([...kept, dayBefore(0)].sort())
  await database.close()
})

function filesIn(place: string): string[] {
  const entries = readdirSync(place, { recursive: true, withFileTypes: true })
  return entries
    .filter((entry) => entry.isFile())
    .map(({ parentPath, name }) => join(parentPath, name))
}

test('leaves nothing of a deleted child in its files, and gives its room back', async () => {
  const files = join(folder, 'cleaned')
  const server = await startTestServer({ database: await embeddedCopy(files) })
  const sizeOf = () => filesIn(files).reduce((sum, file) => sum + statSync(file).size, 0)
  const teacher = await signUpTeacher(server, 'a@example.org')
  const { cards } = await openClass(teacher, 'AAAAAA', ['a1'])
  const studentId = cards[0]!.student_id
  const child = await signInWithCard(server, cards[0]!)
  const parent = await signUp(server, 'p@example.org')
  const link = { action: 'create', studentId }
  const { code } = (await teacher.ask('POST', '/functions/v1/parent-link', link)).body
  await parent.ask('POST', '/functions/v1/parent-signup', { locale: 'tr', linkCode: code })
  await server.database.clean()
  const before = sizeOf()

  const title = 'Only-this-child-knows'
  const file = { notes: Array.from({ length: 40_000 }, Math.random) }
  for (let id = 0; id < 20; id++)
    await child.ask('POST', '/rest/v1/pieces', {
      ...{ id: String(id), student_id: studentId, title, file, editor: {} },
    })
  await child.ask('DELETE', '/rest/v1/pieces?id=eq.1')
  expect(sizeOf()).toBeGreaterThan(before + 10_000_000)
  await parent.ask('POST', '/functions/v1/delete-child', { studentId })
  expect(filesIn(files).filter((name) => readFileSync(name).includes(title))).toEqual([])
  expect(sizeOf()).toBeLessThan(before + 1_000_000)
  await server.close()
})

test('makes a file for which it had no handle at first', async () => {
  const database = await embeddedCopy(join(folder, 'handles'))
  const make = vi.spyOn(fs, 'writeFileSync').mockImplementationOnce(() => {
    throw Object.assign(new Error('too many open files'), { code: 'EMFILE' })
  })
  await database.run('create table made_later (id integer)')
  expect(make.mock.results[0]?.type).toBe('throw')
  make.mockRestore()
  await database.close()
})

test('comes back with all that it answered as soon as a disk that failed works again', async () => {
  const database = await embeddedCopy(join(folder, 'failing'))
  const hear = vi.fn()
  await database.listen('changes', hear)
  const answered: string[] = []
  const add = async () => {
    const [row] = await database.transaction((query) => query(newUser))
    answered.push(row?.id as string)
  }
  await add()
  const wait = vi.spyOn(fs, 'fsyncSync').mockImplementation(() => {
    throw Object.assign(new Error('EIO'), { code: 'EIO' })
  })
  syncBuiltinESMExports()
  try {
    const together = await Promise.allSettled([add(), add(), add()])
    expect(together.map(({ status }) => status)).not.toContain('fulfilled')
    await expect(add()).rejects.toThrow()
  } finally {
    wait.mockRestore()
    syncBuiltinESMExports()
  }
  await Promise.all([add(), add()])
  expect(hear).toHaveBeenCalledWith('')
  expect(answered).toHaveLength(3)
  expect(await missingIn(database, answered)).toEqual([])
  await database.close()
})

test('works in a shared folder that knows no wait for folders', async () => {
  const shared = join(folder, 'shared')
  mkdirSync(shared)
  const refuse = (file: number) => {
    if (fs.fstatSync(file).isDirectory()) throw Object.assign(new Error(), { code: 'EINVAL' })
  }
  const opened = await fs.promises.open(shared)
  const wait = vi.spyOn(fs, 'fsyncSync').mockImplementation(refuse)
  const waitLater = vi
    .spyOn(Object.getPrototypeOf(opened) as typeof opened, 'sync')
    .mockImplementation(async function (this: typeof opened) {
      refuse(this.fd)
    })
  syncBuiltinESMExports()
  try {
    const files = join(shared, 'database')
    const database = await embeddedCopy(files)
    await database.run('create table later (id integer)')
    await copyFiles(database, files, join(shared, 'copies'))
    await database.close()
    expect(keysIn(shared)).toEqual(keysIn(shared))
    expect(readdirSync(join(shared, 'copies'))).toHaveLength(1)
  } finally {
    wait.mockRestore()
    waitLater.mockRestore()
    syncBuiltinESMExports()
    await opened.close()
  }
})

test('starts anew when a power cut has emptied its keys and its certificate', async () => {
  const emptied = mkdtempSync(join(folder, 'keys-'))
  for (const left of ['', '\0'.repeat(100)]) {
    for (const name of ['keys.json', 'certificate.pem', 'certificate-key.pem'])
      writeFileSync(join(emptied, name), left)
    const keys = keysIn(emptied)
    expect(keys.secret).toHaveLength(43)
    expect(keysIn(emptied)).toEqual(keys)
    const certificate = await ownCertificate(emptied)
    expect(await ownCertificate(emptied)).toEqual(certificate)
  }
  // As if the disk had been full after the first of the two files.
  const { cert } = await ownCertificate(mkdtempSync(join(folder, 'other-')))
  writeFileSync(join(emptied, 'certificate.pem'), cert)
  expect(createSecureContext(await ownCertificate(emptied))).toBeTruthy()
})

test('refuses a folder with which another server works', async () => {
  const [first, second] = [start(), start()]
  const ended = Promise.race([first, second].map((server) => once(server, 'exit')))
  const [code] = await ended
  expect(code).toBe(1)
  expect(running.size).toBe(1)
  await expect(lockFolder(folder)).rejects.toThrow('Another server works with the folder')
})

test('gives a folder to only one of several servers that start at the same moment', async () => {
  const program = [join(root, 'tools/run.mjs'), 'backend/testLock.ts', join(folder, 'race')]
  const startsAt = String(Date.now() + 3000)
  const racers = Array.from({ length: 4 }, () =>
    spawn(process.execPath, [...program, startsAt], { cwd: root }),
  )
  const won = await Promise.all(
    racers.map(
      async ({ stdout }) => JSON.parse(String((await once(stdout, 'data'))[0])) as number[],
    ),
  )
  for (const racer of racers) racer.stdin.end('done')
  const folders = won.flat()
  expect(folders.length).toBeGreaterThan(0)
  expect(new Set(folders).size).toBe(folders.length)
})
