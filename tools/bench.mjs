// Measures in a real browser what must be fast: node tools/bench.mjs [part of a name]
// Every file in tools/bench answers its measures as pairs of what was measured and the result. It can
// call slowDown(times) to measure as on a tablet with a processor so many times slower. A file that
// ends in .mjs gets the browser itself instead, to measure the app from outside.
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { chromium } from 'playwright'
import { build } from 'vite'
import { requireBrowser } from './browser.mjs'
import { root } from './install.mjs'

const site = 'http://127.0.0.1/'

/** The bundled files of one measurement by their addresses. */
async function bundle(file) {
  const [{ output }] = await build({
    root,
    configFile: false,
    logLevel: 'error',
    publicDir: false,
    build: {
      write: false,
      lib: { entry: join(root, 'tools/bench', file), formats: ['es'], fileName: 'bench' },
    },
  })
  return new Map(output.map((part) => [site + part.fileName, part.code ?? part.source]))
}

async function measure(browser, file) {
  if (file.endsWith('.mjs')) return (await import(`./bench/${file}`)).default(browser)
  const files = await bundle(file)
  const page = await browser.newPage()
  await page.route('**', (route) => {
    const script = files.get(route.request().url())
    return script === undefined
      ? route.fulfill({ contentType: 'text/html', body: '<!doctype html><title>Bench</title>' })
      : route.fulfill({ contentType: 'text/javascript', body: script })
  })
  const devtools = await page.context().newCDPSession(page)
  await page.exposeFunction('slowDown', (rate) =>
    devtools.send('Emulation.setCPUThrottlingRate', { rate }),
  )
  await page.goto(site)
  const entry = [...files.keys()].find((address) => address.includes('/bench.'))
  const results = await page.evaluate(async (address) => (await import(address)).default(), entry)
  await page.close()
  return results
}

const browser = await chromium.launch({
  executablePath: requireBrowser(),
  args: [
    '--autoplay-policy=no-user-gesture-required',
    // Else the browser compiles much of a script twice, only because a tool is attached.
    '--js-flags=--no-enable-lazy-source-positions',
  ],
})
for (const file of readdirSync(join(root, 'tools/bench')).sort()) {
  if (!file.includes(process.argv[2] ?? '')) continue
  for (const [what, result] of await measure(browser, file)) console.log(`${what}: ${result}`)
}
await browser.close()
process.exit() // An app that is still served would keep the tool running.
