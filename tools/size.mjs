// Prints what the first visit loads before its first screen, compressed, file by file:
// npm run build && npm run size
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { parseArgs } from 'node:util'
import { gzipSync } from 'node:zlib'
import { root } from './install.mjs'

const LIMIT_KB = 200
const firstScreen = 'src/components/welcome/WelcomePage.tsx'

const { values } = parseArgs({ options: { dist: { type: 'string', default: join(root, 'dist') } } })
const chunks = JSON.parse(readFileSync(join(values.dist, '.vite/manifest.json'), 'utf8'))

/** The files of a chunk and of all that it needs at once. */
function filesOf(name, seen = new Set()) {
  const chunk = chunks[name]
  if (!chunk || seen.has(name)) return []
  seen.add(name)
  const needed = (chunk.imports ?? []).flatMap((imported) => filesOf(imported, seen))
  return [chunk.file, ...(chunk.css ?? []), ...needed]
}

const names = ['index.html', 'tema-boot.js', ...filesOf('index.html'), ...filesOf(firstScreen)]
const files = [...new Set(names)].map((name) => ({
  name,
  kB: gzipSync(readFileSync(join(values.dist, name))).length / 1000,
}))
const total = files.reduce((sum, { kB }) => sum + kB, 0)

const line = (kB, name) => console.log(`${kB.toFixed(1).padStart(7)} kB  ${name}`)
for (const { kB, name } of files.sort((a, b) => b.kB - a.kB)) line(kB, name)
line(total, `in all, of ${LIMIT_KB} kB`)
if (total > LIMIT_KB) process.exitCode = 1
