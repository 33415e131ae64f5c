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

test('large text on a phone leaves every word and button in sight', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 })
  const faults: string[] = []
  for (const route of routes) {
    await page.goto('about:blank')
    await page.goto(`/${route}`)
    await expect(page.getByRole('main')).toBeVisible()
    await expect(page.getByTestId('page-loading')).toHaveCount(0)
    // The first picture of a first visit has not the fonts of the titles yet.
    await expect(page.locator('.is-first-picture')).toHaveCount(0)
    const beyond = await page.evaluate(async () => {
      await Promise.all([...document.fonts].map((font) => font.load()))
      document.documentElement.style.fontSize = '175%'
      const words = document.querySelectorAll<HTMLElement>('main :is(a, button, h1, h2, p, label)')
      const isCut = (word: HTMLElement) => {
        const { left, right, width } = word.getBoundingClientRect()
        const isReachedBySwiping = word.getAttribute('role') === 'tab'
        return width > 1 && !isReachedBySwiping && (left < -1 || right > innerWidth + 1)
      }
      return [...words].filter(isCut).map((word) => word.textContent)
    })
    faults.push(...beyond.map((word) => `${route}: ${word}`))
  }
  expect(faults).toEqual([])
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
