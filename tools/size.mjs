// Prints all that a first visit loads for its first picture, compressed, file by file:
// npm run build && npm run size
import { join } from 'node:path'
import { parseArgs } from 'node:util'
import { chromium } from 'playwright'
import { requireBrowser } from './browser.mjs'
import { root } from './install.mjs'
import { serve } from './serve.mjs'

const LIMIT_KB = 200

/** Pages, scripts, texts, fonts and pictures that were asked for before anything was seen. */
function loadedForFirstPicture() {
  const [picture] = performance.getEntriesByName('first-contentful-paint')
  const files = ['navigation', 'resource'].flatMap((type) => performance.getEntriesByType(type))
  return files
    .filter(({ startTime }) => startTime <= picture.startTime)
    .map(({ name, transferSize }) => ({ name: new URL(name).pathname, kB: transferSize / 1000 }))
}

const print = (kB, name) => console.log(`${kB.toFixed(1).padStart(7)} kB  ${name}`)

const { values } = parseArgs({ options: { dist: { type: 'string', default: join(root, 'dist') } } })
const address = await serve(0, values.dist)
const browser = await chromium.launch({ executablePath: requireBrowser() })
for (const locale of ['tr-TR', 'en-GB']) {
  const page = await browser.newPage({ locale })
  await page.goto(`${address}?splash=1`, { waitUntil: 'networkidle' })
  const files = await page.evaluate(loadedForFirstPicture)
  for (const { kB, name } of files.sort((a, b) => b.kB - a.kB)) print(kB, name)
  const total = files.reduce((sum, { kB }) => sum + kB, 0)
  print(total, `in all for the first picture in ${locale}, of ${LIMIT_KB} kB\n`)
  if (total > LIMIT_KB) process.exitCode = 1
}
await browser.close()
process.exit()
