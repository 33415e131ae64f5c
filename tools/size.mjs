// Prints what the first visit loads before its first screen, compressed, file by file:
// npm run build && npm run size
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { parseArgs } from 'node:util'
import { gzipSync } from 'node:zlib'
import { root } from './install.mjs'

const LIMIT_KB = 200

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

const kBOf = (name) => gzipSync(readFileSync(join(values.dist, name))).length / 1000
const sumOf = (sizes) => sizes.reduce((sum, { kB }) => sum + kB, 0)
const sizesOf = (names) => [...new Set(names)].map((name) => ({ name, kB: kBOf(name) }))
const print = (kB, name) => console.log(`${kB.toFixed(1).padStart(7)} kB  ${name}`)

const shared = sizesOf(['index.html', 'tema-boot.js', ...filesOf('index.html')])
for (const { kB, name } of shared.sort((a, b) => b.kB - a.kB)) print(kB, name)
for (const language of ['tr', 'en']) {
  const texts = sizesOf(filesOf(`src/i18n/texts/${language}.json`))
  const total = sumOf(shared) + sumOf(texts)
  print(total, `in all with the texts in "${language}", of ${LIMIT_KB} kB`)
  if (texts.length === 0 || total > LIMIT_KB) process.exitCode = 1
}
