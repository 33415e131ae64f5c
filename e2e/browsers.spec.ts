/*
 * Leads a visitor with keys, mouse and finger through the app, once in each browser of the list,
 * and checks separately that Chromium leaves a chosen light theme alone. The journeys go through
 * `Visitor` and the `Browser` interface, while the last test uses Playwright's own page. Each
 * journey is one chain: the language chosen at its start decides the names that later steps look
 * for.
 */
import { expect, test } from '@playwright/test'
import { missingPackages } from '../tools/browser.mjs'
import { browsers } from './browsers'
import { Visitor } from './browsers/visitor'

for (const { name, start, packages } of browsers) {
  test(`keys and a finger lead through the app in ${name}`, async ({ baseURL }, info) => {
    // Skipping ends the test here, before `start` would try programs that aren't installed.
    test.skip(missingPackages(packages).length > 0, `needs ${packages.join(' and ')}`)
    const browser = await start()
    const child = new Visitor(browser)
    const step = (number: number) => ['[data-testid=yol-step-no]', `Adım ${number} / 13`] as const
    try {
      await browser.resize(1024, 768)
      await browser.open(`${baseURL}/#menu`)
      await child.enter(['a', 'Settings'])
      await child.enter(['button', 'Türkçe'])
      await child.enter(['a', 'Ana menü'])

      await child.enter(['a', 'Öğretmen'])
      await child.tabTo(['input', 'Sınıf adı'])
      // Spreading the name gives one key for each character, while `Enter` stays whole as the name
      // of a key.
      await child.press(...'3-A Işık', 'Enter')
      await child.untilShown(['h2', '3-A Işık'])

      await child.click(['a', 'Ana menü'])
      await child.tap(['a', 'Yol'])
      await child.enter(['a', 'Devam et'])
      await child.enter(['button', 'Başla'])
      await child.enter(['button', 'Ezgiyi çal'])
      await child.untilShown(step(2))

      await browser.open(`${baseURL}/#menu`)
      await child.untilShown(['a', 'Ayarlar'])
      await browser.open(`${baseURL}/#yol/hafta-01?adim=11`)
      const hill = '[data-testid=yol-draw-canvas]'
      // Shares of the canvas: if it were 500 wide and 100 high at (20, 300), this would be (70,
      // 320).
      const top = await child.placeOf(hill, 0.1, 0.2)
      await child.drag('touch', top, await child.placeOf(hill, 0.9, 0.8))
      await child.untilShown(step(12))

      // Safari goes back to a page as it was left, before anything was written in the next one.
      const title = 'input[placeholder="Parçana bir ad ver"]'
      await browser.open(`${baseURL}/#editor`)
      await child.untilShown(title)
      // The other path forces a real page load. With a change after the # alone, going back would
      // stay in the same document.
      await browser.open(`${baseURL}/index.html#editor`)
      await child.tabTo(title)
      await child.press(...'Yağmur')
      await browser.run('history.back()')
      await child.untilShown(`${title}[value="Yağmur"]`)
    } finally {
      // If this fails, too, the journey still tells where it ended.
      const body = await browser.picture().catch(() => undefined)
      // The picture must be taken before `close`, and a failed one is left out.
      if (body) await info.attach('the last that was seen', { body, contentType: 'image/png' })
      await browser.close()
    }
  })
}

test('a chosen day stays light where Chrome darkens all pages', async ({ page }) => {
  await page.emulateMedia({ colorScheme: 'dark' })
  // Runs before the page's own scripts, so the choice is already stored when the app starts.
  await page.addInitScript(() => localStorage.setItem('ravelo.tema', 'gunduz'))
  await page.goto('/#menu')
  await expect(page.getByRole('main')).toBeVisible()
  const ground = () => page.screenshot({ clip: { x: 0, y: 0, width: 1, height: 1 } })
  // Taken before the override, as the measure for the second picture of the same corner pixel.
  const light = await ground()
  const chrome = await page.context().newCDPSession(page)
  await chrome.send('Emulation.setAutoDarkModeOverride', { enabled: true })
  expect(await ground()).toEqual(light)
})
