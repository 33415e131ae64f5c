import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it, vi } from 'vitest'
import { embeddedCopy } from './testServer'

const disk = vi.hoisted(() => ({ waits: 0 }))
vi.mock('node:fs', async (load) => {
  const files = await load<typeof import('node:fs')>()
  const fsyncSync = (file: number) => {
    disk.waits += 1
    files.fsyncSync(file)
  }
  return { ...files, fsyncSync }
})

it('answers a write only once the disk holds it', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'ravelo-power-'))
  const database = await embeddedCopy(join(folder, 'database'))
  const before = disk.waits
  await database.run('insert into auth.users (is_anonymous) values (true)')
  expect(disk.waits).toBeGreaterThan(before)
  await database.close()
  rmSync(folder, { recursive: true })
})
