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

const announcement = 'first screen after'

/** Tells how long after the page's arrival its first screen was painted. */
function announceFirstScreen(announcement) {
  const observer = new MutationObserver(() => {
    // The notice before a week's cover doesn't count.
    if (!document.querySelector('#root main:not(.week-notice)')) return
    observer.disconnect()
    requestAnimationFrame(() =>
      setTimeout(() => {
        const [arrival] = performance.getEntriesByType('navigation')
        console.info(announcement, performance.now() - arrival.responseEnd)
      }),
    )
  })
  observer.observe(document, { childList: true, subtree: true })
}

/** The time to the first screen on a device that has never been here. */
async function visit(browser, address, network) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
  if (network) await devtools.send('Network.emulateNetworkConditions', network)
  await page.addInitScript(announceFirstScreen, announcement)
  // The page tells by itself: asking it again and again would slow it down.
  const [told] = await Promise.all([
    page.waitForEvent('console', (message) => message.text().startsWith(announcement)),
    page.goto(address),
  ])
  await context.close()
  return Number(told.text().slice(announcement.length))
}

const screens = {
  welcome: '?splash=1',
  menu: '#menu',
  map: '#yol',
  cover: '#yol/hafta-01',
  editor: '#editor',
}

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
