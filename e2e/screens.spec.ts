import AxeBuilder from '@axe-core/playwright'
import { expect, test } from '@playwright/test'
import { routes } from './routes'

const looks = [
  { theme: 'gunduz', locale: 'tr-TR' },
  { theme: 'gece', locale: 'en-GB' },
]

for (const { theme, locale } of looks) {
  test.describe(`${theme}, ${locale}`, () => {
    test.use({ locale })

    for (const route of routes) {
      test(`${route} keeps the page's policy and is open to everybody`, async ({ page }) => {
        const problems: string[] = []
        page.on('pageerror', (error) => problems.push(error.message))
        await page.exposeFunction('report', (problem: string) => problems.push(problem))
        await page.addInitScript((choice) => {
          localStorage.setItem('ravelo.tema', choice)
          document.addEventListener('securitypolicyviolation', (event) => {
            const { report } = window as unknown as { report: (problem: string) => void }
            report(`${event.violatedDirective}: ${event.blockedURI} ${event.sourceFile ?? ''}`)
          })
        }, theme)

        await page.goto(`/${route}`)
        await expect(page.getByRole('main')).toBeVisible()
        await expect(page.getByTestId('page-loading')).toHaveCount(0)

        const { violations } = await new AxeBuilder({ page }).analyze()
        const serious = violations
          .filter(({ impact }) => impact === 'serious' || impact === 'critical')
          .map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join(' ')}`)
        expect([...problems, ...serious]).toEqual([])
      })
    }
  })
}

for (const locale of ['tr-TR', 'en-GB'])
  test.describe(`on a phone, ${locale}`, () => {
    test.use({ locale, viewport: { width: 390, height: 844 } })

    test('large text leaves every word and button in sight', async ({ page }) => {
      const faults: string[] = []
      for (const route of routes) {
        await page.goto('about:blank')
        await page.goto(`/${route}`)
        await expect(page.getByRole('main')).toBeVisible()
        await expect(page.getByTestId('page-loading')).toHaveCount(0)
        // On a first visit the first picture is drawn before the font of the titles has come.
        await expect(page.locator('.is-first-picture')).toHaveCount(0)
        const beyond = await page.evaluate(async () => {
          await Promise.all([...document.fonts].map((font) => font.load()))
          document.documentElement.style.fontSize = '175%'
          const words = document.querySelectorAll<HTMLElement>(
            'main :is(a, button, h1, h2, p, label)',
          )
          const isCut = (word: HTMLElement) => {
            const { left, right, width } = word.getBoundingClientRect()
            const isReachedBySwiping = word.getAttribute('role') === 'tab'
            return width > 1 && !isReachedBySwiping && (left < -1 || right > innerWidth + 1)
          }
          const cut = [...words].filter(isCut).map((word) => word.textContent)
          // Only a screen's own part scrolls. What lies outside it would stretch the page.
          const { scrollHeight, clientHeight } = document.documentElement
          return scrollHeight > clientHeight ? [...cut, 'the page scrolls'] : cut
        })
        faults.push(...beyond.map((word) => `${route}: ${word}`))
      }
      expect(faults).toEqual([])
    })
  })

/** The steps with the longest words, or the least room for them. */
const fullSteps = [
  ...['01?adim=6', '01?adim=13', '02?adim=11', '03?adim=4', '08?adim=9', '11?adim=11'],
  ...['12?adim=9', '14?adim=5', '14?adim=7', '16?adim=11'],
]

for (const [width, height] of [
  [390, 844],
  [768, 1024],
  [1024, 768],
]) {
  test(`large text stays in Zunu's bubble and on its buttons, ${width} × ${height}`, async ({
    page,
  }) => {
    await page.setViewportSize({ width, height })
    await page.addInitScript(() => {
      const completed = Array.from({ length: 16 }, (_, index) => index + 1)
      localStorage.setItem('ravelo.yol.v1', JSON.stringify({ v: 1, completed, unlockAll: false }))
    })
    await page.goto('/#menu')
    await page.evaluate(() => {
      document.documentElement.style.fontSize = '175%'
    })
    const faults: string[] = []
    for (const step of fullSteps) {
      await page.evaluate((hash) => location.replace(hash), `#yol/hafta-${step}`)
      await expect(page.getByTestId('yol-scene')).toBeVisible()
      await page.waitForTimeout(300)
      const beyond = await page.evaluate(() => {
        const toys = '[data-testid="yol-bubble"], .player a, .player button'
        return [...document.querySelectorAll<HTMLElement>(toys)].flatMap((toy) => {
          const words = document.createRange()
          words.selectNodeContents(toy)
          const [text, box] = [words.getBoundingClientRect(), toy.getBoundingClientRect()]
          const isBubble = toy.matches('p')
          const isOut = isBubble ? text.bottom > box.bottom + 1 : box.right > innerWidth + 1
          return isOut ? [toy.textContent] : []
        })
      })
      faults.push(...beyond.map((words) => `${step}: ${words}`))
      await page.evaluate(() => location.replace('#menu'))
      await expect(page.getByTestId('yol-scene')).toHaveCount(0)
    }
    expect(faults).toEqual([])
  })
}

test('a pull comes to the page, which keeps the browser from loading it anew and from going back', async ({
  page,
}) => {
  await page.goto('/#menu')
  await expect(page.locator('html')).toHaveCSS('overscroll-behavior', 'none')
  for (const route of [...routes, '#yol/hafta-01?adim=9']) {
    await page.evaluate((hash) => location.replace(hash), route)
    await expect(page.getByRole('main')).toBeVisible()
    const keepers = await page.evaluate(() =>
      [...document.querySelectorAll('body, body *')]
        .filter((element) => getComputedStyle(element).overscrollBehavior !== 'auto')
        .map(({ className }) => className),
    )
    expect(keepers, route).toEqual([])
  }
})

test('high contrast shows what is chosen, and leaves the stones their colours', async ({
  page,
}) => {
  await page.emulateMedia({ forcedColors: 'active' })
  await page.goto('/#ayarlar')
  const paintOf = (name: string) =>
    page.getByTestId(name).evaluate((button) => getComputedStyle(button).backgroundColor)
  expect(await paintOf('settings-language-tr')).not.toBe(await paintOf('settings-language-en'))
  const stone = page.locator('.settings-preview .g-stone').first()
  await expect(stone).toHaveCSS('background-image', /gradient/)
  await expect(stone).toHaveCSS('forced-color-adjust', 'none')
})
