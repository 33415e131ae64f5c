import fs, { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { syncBuiltinESMExports } from 'node:module'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it, onTestFinished, vi } from 'vitest'
import { pretendPlatform } from './testPlatform'

// No database is needed to try this.
it.skipIf(process.env.DATABASE_URL)('waits on Windows for a virus scanner', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'ravelo-disk-'))
  const rename = vi.spyOn(fs, 'renameSync')
  for (const code of ['EPERM', 'EBUSY', 'EACCES'])
    rename.mockImplementationOnce(() => {
      throw Object.assign(new Error(code), { code })
    })
  syncBuiltinESMExports()
  onTestFinished(() => {
    rename.mockRestore()
    syncBuiltinESMExports()
    rmSync(folder, { recursive: true })
  })
  pretendPlatform('win32')
  vi.resetModules()
  const { writeWhole } = await import('./disk')
  writeWhole(join(folder, 'keys.json'), 'kept')
  expect(readFileSync(join(folder, 'keys.json'), 'utf8')).toBe('kept')
  expect(() => writeWhole(join(folder, 'missing', 'keys.json'), 'lost')).toThrow('ENOENT')
})
