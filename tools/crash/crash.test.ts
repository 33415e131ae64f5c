/*
 * Checks that stored work survives sudden deaths. The page script is bundled into one HTML
 * document, which answers every request of a real browser, and the tests call the functions it
 * puts on window. Deaths come in two kinds: lossesOf crashes a page within a living browser, while
 * liveAndDie kills the whole browser and starts another on the same profile folder. What the next
 * life finds is then compared with what was written before.
 */
import { spawn } from 'node:child_process'
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { type BrowserContext, chromium, type Page } from 'playwright'
import { build, type Rolldown } from 'vite'
import { expect, onTestFinished, test } from 'vitest'
import { requireBrowser } from '../browser.mjs'

async function bundlePage(): Promise<string> {
  const entry = fileURLToPath(new URL('./page.ts', import.meta.url))
  // Nothing is written to disk, and without code splitting the first output holds the whole
  // script, which has to fit into one script element.
  const [bundle] = (await build({
    configFile: false,
    logLevel: 'error',
    define: { 'process.env.NODE_ENV': '"production"' },
    build: {
      write: false,
      lib: { entry, formats: ['es'] },
      rolldownOptions: { output: { codeSplitting: false } },
    },
  })) as Rolldown.RolldownOutput[]
  return `<script type="module">${bundle!.output[0].code}</script>`
}

const serve = (device: BrowserContext, body: string) =>
  device.route('**', (route) => route.fulfill({ contentType: 'text/html', body }))

const writeNote = (page: Page) => page.evaluate<number>('writeNote()')

/** Kills the page again and again while it writes a note; answers what each kill has cost. */
async function lossesOf(kills: number, content: string): Promise<number[]> {
  const browser = await chromium.launch({ executablePath: requireBrowser() })
  const device = await browser.newContext()
  await serve(device, content)
  const losses: number[] = []
  let written = 0
  // One round more than kills, because the first has nothing before it to compare with.
  for (let round = 0; round <= kills; round++) {
    const page = await device.newPage()
    // Listens before the crash is ordered, so that the event can't be missed.
    const crashed = page.waitForEvent('crash')
    const debugging = await device.newCDPSession(page)
    await page.goto('http://localhost/')
    const found = await page.evaluate<number>('openEditor()')
    // With 7 notes written, finding 7 is a loss of 0 and finding 6 a loss of 1. Finding 8 gives
    // -1: the note under way was stored after all.
    if (round > 0) losses.push(written - found)
    for (let edit = 0; edit <= round % 5; edit++) written = await writeNote(page)
    // Another note is being written when the page dies.
    writeNote(page).catch(() => {})
    // A dying page may never answer this command, so its failure is ignored and the crash event is
    // awaited instead.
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
})

/** Opens a browser of its own on what the device has stored. */
async function switchOn(storage: string) {
  const portFile = join(storage, 'DevToolsActivePort')
  // A file left by the last life would pass for the new browser's and give a dead port.
  rmSync(portFile, { force: true })
  const settings = [
    ...['--headless', '--no-sandbox', '--no-first-run', '--remote-debugging-port=0'],
    // A browser that is still opening its first window sometimes lets nobody connect.
    '--no-startup-window',
  ]
  // Detached, the browser leads a process group of its own, which the negative pid in kill
  // addresses.
  const program = spawn(requireBrowser(), [...settings, `--user-data-dir=${storage}`], {
    stdio: 'ignore',
    detached: true,
  })
  // Kills the browser's child processes too: they would go on and still write.
  const kill = () => program.signalCode ?? process.kill(-program.pid!, 'SIGKILL')
  // Runs after a failed test too. If the browser has already been killed, signalCode is set and no
  // second signal is sent to a group that is gone.
  onTestFinished(() => void kill())
  // The port stands on the first line, so a line break shows that it has been written in full.
  const isListening = () => existsSync(portFile) && readFileSync(portFile, 'utf8').includes('\n')
  await expect.poll(isListening).toBe(true)
  const [port] = readFileSync(portFile, 'utf8').split('\n')
  const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`)
  const die = async () => {
    const isDead = new Promise((resolve) => program.once('exit', resolve))
    kill()
    await isDead
  }
  // The first context is the browser's default one, which uses the profile folder. A new context
  // would keep its data apart and lose it.
  return { device: browser.contexts()[0]!, die }
}

/** Kills a whole browser again and again, and each time begins anew on what it had stored. */
async function liveAndDie(lives: number, live: (page: Page, life: number) => Promise<void>) {
  const storage = mkdtempSync(join(tmpdir(), 'ravelo-'))
  const content = await bundlePage()
  for (let life = 1; life <= lives; life++) {
    const { device, die } = await switchOn(storage)
    await serve(device, content)
    const page = await device.newPage()
    await page.goto('http://localhost/')
    await live(page, life)
    await die()
  }
  rmSync(storage, { recursive: true, force: true, maxRetries: 20, retryDelay: 100 })
}

test('a finished lesson, its star and its tune outlast a browser that is killed at once', async () => {
  const found: unknown[] = []
  await liveAndDie(5, async (page, week) => {
    found.push(await page.evaluate('openPath()'))
    await page.evaluate(`finishLesson(${week})`)
  })
  const weeks = [[], [1], [1, 2], [1, 2, 3], [1, 2, 3, 4]]
  // Life 1 finds nothing and life 5 finds weeks 1 to 4. The empty last list says that no finished
  // week still has steps kept as begun.
  expect(found).toEqual(weeks.map((finished) => [finished, finished, finished, []]))
})

test('a browser that dies in the middle of a lesson loses no stone older than a second', async () => {
  let placed = 0
  await liveAndDie(6, async (page) => {
    // The bound comes from the life before: stones that were at least a second old when last
    // counted.
    expect(await page.evaluate('openLesson()')).toBeGreaterThanOrEqual(placed)
    await page.waitForTimeout(1500 + Math.random() * 2000)
    placed = await page.evaluate<number>('oldStones()')
  })
  // Keeps the test from passing when hardly anything was placed.
  expect(placed).toBeGreaterThan(50)
})

test('a piece that was saved just before the browser died is saved as the same one again', async () => {
  await liveAndDie(6, async (page) => {
    await page.evaluate('openEditor()')
    expect(await page.evaluate('saveAgain()')).toBe(1)
    // Left running on purpose: the kill follows within about 30 ms, and the next life must still
    // count one piece after saving.
    page.evaluate('saveAgain()').catch(() => {})
    await page.waitForTimeout(Math.random() * 30)
  })
})

test('a tablet that dies while it changes hands shows nothing of the last child', async () => {
  const works: Record<string, number[]> = { a: [], b: [] }
  let here = 'a'
  await liveAndDie(7, async (page, life) => {
    // A child without works has 0 pieces, otherwise 1. In life 3 child a is back and must find
    // week 1 and one piece, with nothing of week 2, which was b's.
    expect(await page.evaluate('lookAround()')).toEqual([works[here], works[here]!.length && 1])
    if (life === 1) await page.evaluate(`comeAs('${here}')`)
    await page.evaluate(`openEditor().then(saveAgain).then(() => finishLesson(${life}))`)
    works[here]!.push(life)
    here = here === 'a' ? 'b' : 'a'
    // The handover comes last before the kill, so the next life shows whether it was complete.
    await page.evaluate(`comeAs('${here}')`)
  })
})
