import { withBuiltApp } from '../builtApp.mjs'

const SLOWER = 4
const VISITS = 5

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
async function visit(browser, address) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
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

export default function firstVisit(browser) {
  return withBuiltApp(async (address) => {
    const results = []
    for (const [name, query] of [
      ['welcome', '?splash=1'],
      ['menu', '#menu'],
      ['editor', '#editor'],
    ]) {
      const times = []
      for (let count = 0; count < VISITS; count += 1)
        times.push(await visit(browser, address + query))
      const median = times.sort((a, b) => a - b)[Math.floor(VISITS / 2)]
      results.push([`First visit, ${SLOWER} times slower, ${name}`, `${Math.round(median)} ms`])
    }
    return results
  })
}
