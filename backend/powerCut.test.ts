import { mkdirSync, mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { PGlite } from '@electric-sql/pglite'
import { amcheck } from '@electric-sql/pglite/contrib/amcheck'
import { pgcrypto } from '@electric-sql/pglite/contrib/pgcrypto'
import { NodeFS } from '@electric-sql/pglite/nodefs'
import { seededRandom } from '@tuvo/kiremo'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { ownCertificate } from './certificate'
import type { Database } from './database'
import { renameForGood } from './disk'
import { createDatabase, openEmbedded } from './embedded'
import { TestDisk } from './testDisk'
import { embeddedCopy } from './testServer'
import { keysIn } from './tokens'
import { copyFiles } from './upkeep'

// More of both finds more: POWER_STARTS=20 POWER_SEED=7 npx vitest run backend/powerCut
const STARTS = Number(process.env.POWER_STARTS || 2)
// A PostgreSQL server looks after its own files.
const test = it.skipIf(process.env.DATABASE_URL)
const random = seededRandom(Number(process.env.POWER_SEED || 1))
const MOMENTS_BETWEEN_CUTS = 120

let folder: string
let data: string
let disk: TestDisk
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'ravelo-power-'))
  data = join(folder, 'data')
  mkdirSync(data)
})
afterEach(() => {
  disk.unwatch()
  rmSync(folder, { recursive: true })
})

/** Opens what a power cut has left, looks through all of it, and answers the accounts it holds. */
async function accountsIn(files: string): Promise<string[]> {
  await (await openEmbedded(files, { isDraft: true })).close()
  const found = await PGlite.create({ fs: new NodeFS(files), extensions: { amcheck, pgcrypto } })
  await found.exec(`create extension amcheck;
    select bt_index_check(indexrelid, true) from pg_index`)
  const { rows } = await found.query<{ id: string }>('select id from auth.users')
  await found.close()
  return rows.map(({ id }) => id)
}

test('has all that it answered after a power cut at any moment', async () => {
  const files = join(data, 'database')
  await (await embeddedCopy(files)).close()
  disk = await TestDisk.watch(data)
  const answered: string[] = []
  const cuts: { left: string; ids: string[] }[] = []
  let moments = 0
  const mayCut = () => {
    moments -= 1
    if (moments > 0) return
    moments = Math.ceil(random() * MOMENTS_BETWEEN_CUTS)
    const left = join(folder, `cut${cuts.length}`)
    disk.cut(left, random)
    cuts.push({ left, ids: [...answered] })
  }
  disk.onWait = mayCut
  const add = async (database: Database) => {
    const [row] = await database.transaction((query) =>
      query('insert into auth.users (is_anonymous) values (true) returning id'),
    )
    answered.push(row?.id as string)
    mayCut()
  }
  for (let start = 0; start < STARTS; start++) {
    const database = await openEmbedded(files)
    for (let round = 0; round < 20; round++) await Promise.all([add(database), add(database)])
    await database.clean()
    for (let round = 0; round < 20; round++) await add(database)
    await database.close()
  }
  for (const { left, ids } of cuts)
    expect(await accountsIn(join(left, 'database')), left).toEqual(expect.arrayContaining(ids))
}, 240_000)

test('keeps a first start, its keys and the copy of the day', async () => {
  disk = await TestDisk.watch(data)
  const files = join(data, 'database')
  await createDatabase(`${files}.new`)
  renameForGood(`${files}.new`, files)
  const kept = { keys: keysIn(data), certificate: await ownCertificate(data) }
  const database = await openEmbedded(files)
  await copyFiles(database, files, join(data, 'copies'))
  for (let cut = 0; cut < 2; cut++) {
    const left = join(folder, `cut${cut}`)
    disk.cut(left, random)
    expect({ keys: keysIn(left), certificate: await ownCertificate(left) }).toEqual(kept)
    const [day = ''] = readdirSync(join(left, 'copies'))
    for (const place of ['database', join('copies', day)])
      expect(await accountsIn(join(left, place))).toEqual([])
  }
  await database.close()
}, 240_000)
