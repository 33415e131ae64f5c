import { spawnSync } from 'node:child_process'
import {
  chmodSync,
  cpSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  rmSync,
  utimesSync,
  writeFileSync,
} from 'node:fs'
import { tmpdir } from 'node:os'
import { delimiter, join } from 'node:path'
import { expect, it, onTestFinished } from 'vitest'

it('installs anew after an installation that left a part out', () => {
  const folder = mkdtempSync(join(tmpdir(), 'ravelo-install-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  mkdirSync(join(folder, 'tools'))
  cpSync(join(import.meta.dirname, 'install.mjs'), join(folder, 'tools/install.mjs'))
  const packages = {
    'node_modules/vite': {},
    'node_modules/vite-here': { optional: true, os: [process.platform] },
    'node_modules/vite-elsewhere': { optional: true, os: ['aix'] },
  }
  writeFileSync(join(folder, 'package-lock.json'), JSON.stringify({ packages }))

  const start = (fetched: string) => {
    const npm = join(folder, 'npm')
    writeFileSync(npm, `#!/bin/sh\nmkdir -p ${fetched}\ntouch node_modules/.package-lock.json`)
    chmodSync(npm, 0o755)
    const script = `import('./tools/install.mjs').then((install) => install.ensureInstalled())`
    const env = { ...process.env, PATH: folder + delimiter + process.env.PATH }
    return spawnSync(process.execPath, ['-e', script], { cwd: folder, env, encoding: 'utf8' })
  }
  const incomplete = start('node_modules/vite')
  expect(incomplete.stderr).toContain('Some parts could not be installed')
  expect(incomplete.status).toBe(1)
  expect(start('node_modules/vite node_modules/vite-here').status).toBe(0)
  expect(start('nothing').status).toBe(0)
  // The clock may have been ahead when the files came here.
  const tomorrow = Date.now() / 1000 + 86_400
  utimesSync(join(folder, 'package-lock.json'), tomorrow, tomorrow)
  expect(start('again').status).toBe(0)
  expect(existsSync(join(folder, 'again'))).toBe(true)
  expect(start('once-more').status).toBe(0)
  expect(existsSync(join(folder, 'once-more'))).toBe(false)
})
