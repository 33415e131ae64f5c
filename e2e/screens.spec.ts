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
