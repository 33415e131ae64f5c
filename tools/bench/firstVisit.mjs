import { withBuiltApp } from '../builtApp.mjs'

const SLOWER = 4
const VISITS = 5

const bytesPerSecond = 1_600_000 / 8
const networks = {
  'local network': undefined,
  '1.6 Mbit/s, 150 ms': {
    offline: false,
    latency: 150,
    downloadThroughput: bytesPerSecond,
    uploadThroughput: bytesPerSecond,
  },
}

/** Notes in the page when its first screen has been painted. */
function noteFirstScreen() {
  const observer = new MutationObserver(() => {
    if (!document.querySelector('#root main')) return
    observer.disconnect()
    requestAnimationFrame(() => setTimeout(() => performance.mark('first-screen')))
  })
  observer.observe(document, { childList: true, subtree: true })
}

/** The time from the page's arrival to its first screen, on a device that has never been here. */
async function visit(browser, address, network) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
  if (network) await devtools.send('Network.emulateNetworkConditions', network)
  await page.addInitScript(noteFirstScreen)
  await page.goto(address)
  await page.waitForFunction(() => performance.getEntriesByName('first-screen').length > 0)
  const time = await page.evaluate(() => {
    const [arrival] = performance.getEntriesByType('navigation')
    const [screen] = performance.getEntriesByName('first-screen')
    return screen.startTime - arrival.responseEnd
  })
  await context.close()
  return time
}

const screens = { welcome: '?splash=1', menu: '#menu', editor: '#editor' }

export default function firstVisit(browser) {
  return withBuiltApp(async (address) => {
    const results = []
    for (const [through, network] of Object.entries(networks))
      for (const [screen, query] of Object.entries(screens)) {
        const times = []
        for (let count = 0; count < VISITS; count += 1)
          times.push(await visit(browser, address + query, network))
        const median = times.sort((a, b) => a - b)[Math.floor(VISITS / 2)]
        const what = `First visit, ${SLOWER} times slower, ${through}, ${screen}`
        results.push([what, `${Math.round(median)} ms`])
      }
    return results
  })
}
