import { execFileSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = dirname(dirname(fileURLToPath(import.meta.url)))

export function run(program, args, options = {}) {
  // On Windows "npm" and "npx" are scripts, which only a shell can start.
  const shell = process.platform === 'win32'
  execFileSync(program, args, { cwd: root, stdio: 'inherit', shell, ...options })
}

/** Installs the packages when there are none yet, or when the lock file has changed since. */
export function ensureInstalled() {
  const installed = join(root, 'node_modules/.package-lock.json')
  const lock = join(root, 'package-lock.json')
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync(lock).mtimeMs) return
  run('npm', ['ci', '--no-audit', '--no-fund'])
}
