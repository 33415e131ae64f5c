// Prints all that a first visit loads for its first picture, compressed, file by file:
// npm run build && npm run size
import { join } from 'node:path'
import { parseArgs } from 'node:util'
import { chromium } from 'playwright'
import { requireBrowser } from './browser.mjs'
import { FIRST_PICTURE, openUntilFirstPicture } from './firstPicture.mjs'
import { root } from './install.mjs'
import { serve } from './serve.mjs'

const LIMIT_KB = 200

/** Page, scripts, texts, fonts and pictures that were asked for before anything was seen. */
function loadedUntil(name) {
  const [picture] = performance.getEntriesByName(name)
  const files = ['navigation', 'resource'].flatMap((type) => performance.getEntriesByType(type))
  return files
    .filter(({ startTime }) => startTime <= picture.startTime)
    .map((file) => ({ name: new URL(file.name).pathname, kB: file.transferSize / 1000 }))
}

const print = (kB, name) => console.log(`${kB.toFixed(1).padStart(7)} kB  ${name}`)

const { values } = parseArgs({ options: { dist: { type: 'string', default: join(root, 'dist') } } })
const address = await serve(0, values.dist)
const browser = await chromium.launch({ executablePath: requireBrowser() })
for (const locale of ['tr-TR', 'en-GB']) {
  const page = await browser.newPage({ locale })
  await openUntilFirstPicture(page, `${address}?splash=1`)
  await page.waitForLoadState('networkidle')
  const files = await page.evaluate(loadedUntil, FIRST_PICTURE)
  for (const { kB, name } of files.sort((a, b) => b.kB - a.kB)) print(kB, name)
  const total = files.reduce((sum, { kB }) => sum + kB, 0)
  print(total, `in all for the first picture in ${locale}, of ${LIMIT_KB} kB\n`)
  if (total > LIMIT_KB) process.exitCode = 1
}
await browser.close()
process.exit()
