/*
 * Measures how long a newcomer waits for the first screen of the built app. For each pairing of
 * network and screen it makes several visits, takes their median and returns rows of label and
 * value. The app is served only while the callback runs, so the visits have to finish inside it.
 */
import { withBuiltApp } from '../builtApp.mjs'
import { FIRST_PICTURE, openUntilFirstPicture } from '../firstPicture.mjs'

const SLOWER = 4
const VISITS = 5

/**
 * Bits become bytes, the unit of the DevTools setting: 1.6 Mbit/s is 200,000 bytes per second.
 */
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

/** Runs in the page: how long after its arrival its first screen was painted. */
function firstPictureTime(name) {
  const [arrival] = performance.getEntriesByType('navigation')
  const [picture] = performance.getEntriesByName(name)
  // Leaves out the document's own download: arrived at 200 ms and painted at 900 ms gives 700 ms.
  return picture.startTime - arrival.responseEnd
}

/** The time to the first screen on a device that has never been here. */
async function visit(browser, address, network) {
  // A new context starts with empty cache and storage, as a first visit must.
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
  if (network) await devtools.send('Network.emulateNetworkConditions', network)
  await openUntilFirstPicture(page, address)
  const time = await page.evaluate(firstPictureTime, FIRST_PICTURE)
  await context.close()
  return time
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
        // Index 2 of five sorted times, so one slow visit can't shift the result much.
        const median = times.sort((a, b) => a - b)[Math.floor(VISITS / 2)]
        const what = `First visit, ${SLOWER} times slower, ${through}, ${screen}`
        results.push([what, `${Math.round(median)} ms`])
      }
    return results
  })
}
