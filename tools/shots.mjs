// Takes pictures of screens to look at: node tools/shots.mjs FOLDER [--base URL] [--only phone] '#menu' '#yol' …
// Every address is opened at phone, tablet and desktop size, by day and by night.
import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import { parseArgs } from 'node:util'
import { chromium } from 'playwright'
import { requireBrowser } from './browser.mjs'

const sizes = { phone: [390, 844], tablet: [1024, 768], desktop: [1440, 900] }
const themes = { day: 'gunduz', night: 'gece' }

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    base: { type: 'string', default: 'http://127.0.0.1:5173/' },
    only: { type: 'string', default: '' },
    wait: { type: 'string', default: '700' },
  },
})
const [folder, ...addresses] = positionals
mkdirSync(folder, { recursive: true })

const browser = await chromium.launch({ executablePath: requireBrowser() })
for (const [size, [width, height]] of Object.entries(sizes)) {
  for (const [light, theme] of Object.entries(themes)) {
    if (!`${size}-${light}`.includes(values.only)) continue
    const context = await browser.newContext({
      viewport: { width, height },
      locale: 'tr-TR',
      hasTouch: size !== 'desktop',
    })
    await context.addInitScript((choice) => {
      if (location.protocol !== 'about:') localStorage.setItem('ravelo.tema', choice)
    }, theme)
    const page = await context.newPage()
    page.on('console', (message) => {
      if (message.type() === 'error') console.error(`${size}-${light}: ${message.text()}`)
    })
    page.on('pageerror', (error) => console.error(`${size}-${light}: ${error.message}`))
    for (const address of addresses) {
      await page.goto('about:blank')
      await page.goto(new URL(address, values.base).href)
      await page.waitForTimeout(Number(values.wait))
      const name = address.replace(/[^a-z0-9-]+/gi, '_').replace(/^_|_$/g, '') || 'start'
      await page.screenshot({ path: join(folder, `${name}-${size}-${light}.png`) })
    }
    await context.close()
  }
}
await browser.close()
