import { fileURLToPath } from 'node:url'
import { chromium, type Page } from 'playwright'
import { build, type Rolldown } from 'vite'
import { expect, test } from 'vitest'
import { findBrowser } from '../browser.mjs'

async function bundlePage(): Promise<string> {
  const entry = fileURLToPath(new URL('./page.ts', import.meta.url))
  const [bundle] = (await build({
    configFile: false,
    logLevel: 'error',
    define: { 'process.env.NODE_ENV': '"production"' },
    build: { write: false, lib: { entry, formats: ['es'] } },
  })) as Rolldown.RolldownOutput[]
  return `<script type="module">${bundle!.output[0].code}</script>`
}

const writeNote = (page: Page) => page.evaluate<number>('writeNote()')

/** Kills the page again and again while it writes a note; answers what each kill has cost. */
async function lossesOf(kills: number, content: string): Promise<number[]> {
  const browser = await chromium.launch({ executablePath: findBrowser() })
  const device = await browser.newContext()
  await device.route('**', (route) => route.fulfill({ contentType: 'text/html', body: content }))
  const losses: number[] = []
  let written = 0
  for (let round = 0; round <= kills; round++) {
    const page = await device.newPage()
    const crashed = page.waitForEvent('crash')
    const debugging = await device.newCDPSession(page)
    await page.goto('http://localhost/')
    const found = await page.evaluate<number>('openEditor()')
    if (round > 0) losses.push(written - found)
    for (let edit = 0; edit <= round % 5; edit++) written = await writeNote(page)
    // One more is under way when the page dies.
    writeNote(page).catch(() => {})
    debugging.send('Page.crash').catch(() => {})
    await crashed
    await page.close()
  }
  await browser.close()
  return losses
}

test('a page killed in the middle of edits loses at most the edit under way', async () => {
  const page = await bundlePage()
  const losses = (await Promise.all([25, 25, 25, 25].map((kills) => lossesOf(kills, page)))).flat()
  expect(losses).toHaveLength(100)
  expect(Math.max(...losses)).toBeLessThanOrEqual(0)
}, 60_000)
