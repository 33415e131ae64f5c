import { execSync } from 'node:child_process'
import { existsSync, readFileSync, statSync, utimesSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = dirname(dirname(fileURLToPath(import.meta.url)))

export function run(program, args, options = {}) {
  // On Windows "npm" and "npx" are scripts, which only a shell can start: it wants one line.
  const line = [program, ...args.map((word) => `"${word}"`)].join(' ')
  execSync(line, { cwd: root, stdio: 'inherit', ...options })
}

/** Whether a package is made for this system. Most are for all. */
function isForHere({ os, cpu, libc }) {
  const fits = (systems, own) => !systems || systems.includes(own)
  const ownLibc = () => (process.report.getReport().header.glibcVersionRuntime ? 'glibc' : 'musl')
  return fits(os, process.platform) && fits(cpu, process.arch) && (!libc || fits(libc, ownLibc()))
}

const installed = join(root, 'node_modules/.package-lock.json')
const lock = join(root, 'package-lock.json')

/**
 * Whether all packages are there, and the lock file hasn't changed since. Without a word, npm leaves
 * out what it couldn't fetch, and what needs a newer Node.
 */
function isInstalled() {
  if (!existsSync(installed) || statSync(installed).mtimeMs < statSync(lock).mtimeMs) return false
  const { packages } = JSON.parse(readFileSync(lock, 'utf8'))
  return Object.entries(packages).every(
    ([path, needs]) => existsSync(join(root, path)) || !isForHere(needs),
  )
}

/** Installs the packages, unless they are there already. */
export function ensureInstalled() {
  if (isInstalled()) return
  try {
    run('npm', ['ci', '--no-audit', '--no-fund'])
    // The clock may have been ahead when the lock file came here: no installation would ever be newer.
    const { mtimeMs } = statSync(installed)
    const seconds = Math.floor(mtimeMs / 1000)
    if (statSync(lock).mtimeMs > mtimeMs) utimesSync(lock, seconds, seconds)
  } catch {
    // It has said why.
  }
  if (isInstalled()) return
  console.error(`
Some parts could not be installed. Ravelo needs Node 20.19, 22.12 or newer (this is ${process.version}),
and the internet for its first start. Please start it again.`)
  process.exit(1)
}
