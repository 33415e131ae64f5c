import { expect, type Locator, test } from '@playwright/test'
import { tapTwice } from './finger'

test('the look is right before the first paint', async ({ page }) => {
  await page.emulateMedia({ colorScheme: 'dark' })
  // Without the main module, only what runs before the first paint has run.
  await page.route('**/assets/*.js', (route) => route.abort())
  await page.goto('/#ogretmen')
  await expect(page.locator('html')).toHaveClass('tema tema-gece tema--yetiskin')
  await expect(page.locator('meta[name=theme-color]')).toHaveAttribute('content', '#0c1030')
})

test('a first visit is greeted once a session, then goes on along the path', async ({ page }) => {
  await page.goto('/?splash=1')
  await expect(page).toHaveURL('/?splash=1#hos')
  await page.goto('about:blank')
  await page.goto('/?splash=1')
  await expect(page).toHaveURL('/?splash=1#yol/hafta-01')
})

test('a browser that may store nothing opens the app all the same', async ({ page }) => {
  await page.addInitScript(() => {
    for (const storage of ['localStorage', 'sessionStorage', 'indexedDB'])
      Object.defineProperty(window, storage, {
        get() {
          throw new DOMException('', 'SecurityError')
        },
      })
  })
  await page.goto('/#ayarlar')
  await page.getByTestId('settings-theme-dark').click()
  await expect(page.locator('html')).toHaveClass(/tema-gece/)
})

test('a database that never answers does not keep the app closed', async ({ page }) => {
  await page.addInitScript(() => {
    const silence = { value: () => {} }
    IDBFactory.prototype.open = () =>
      Object.create(IDBOpenDBRequest.prototype, {
        addEventListener: silence,
        removeEventListener: silence,
      })
  })
  await page.goto('/#editor')
  await expect(page.getByRole('main')).toBeVisible({ timeout: 15_000 })
})

test('a choice in the settings changes everything at once and lasts', async ({ page }) => {
  await page.goto('/#ayarlar')
  await page.getByTestId('settings-theme-dark').click()
  await page.getByTestId('settings-language-en').click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Settings')
  await expect(page.getByTestId('settings-naming-preview')).toHaveText('Example: C D E')
  await page.getByTestId('settings-naming-numbers').click()

  await page.reload()
  await expect(page.locator('html')).toHaveClass(/tema-gece/)
  await expect(page.locator('html')).toHaveAttribute('lang', 'en')
  await expect(page.getByTestId('settings-naming-preview')).toHaveText('Example: 1 2 3')
})

test('the language that was chosen last stays, even if the other one loads later', async ({
  page,
}) => {
  let deliver = () => {}
  const asked = new Promise<void>((resolve) => {
    void page.route('**/en-*.js', async (route) => {
      resolve()
      await new Promise<void>((arrive) => (deliver = arrive))
      await route.continue()
    })
  })
  await page.goto('/#ayarlar')
  await page.getByTestId('settings-language-en').click()
  await asked
  await page.getByTestId('settings-language-tr').click()
  const english = page.waitForResponse('**/en-*.js')
  deliver()
  await (await english).finished()
  await page.waitForTimeout(200)
  await expect(page.locator('html')).toHaveAttribute('lang', 'tr')
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Ayarlar')
})

test('a language is only chosen once its texts have loaded', async ({ page }) => {
  await page.route('**/en-*.js', (route) => route.abort())
  await page.goto('/#ayarlar')
  const english = page.getByTestId('settings-language-en')
  const missed = page.waitForEvent('console', (message) => message.text().startsWith('Metinler'))
  await english.click()
  await missed
  await expect(english).toHaveAttribute('aria-pressed', 'false')
  await expect(page.getByTestId('settings-naming-preview')).toHaveText('Örnek: Do Re Mi')

  await page.unrouteAll()
  await english.click()
  await expect(english).toHaveAttribute('aria-pressed', 'true')
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Settings')
})

test('the keyboard alone opens a screen, scrolls it and finds its way back', async ({ page }) => {
  await page.goto('/#menu')
  await page.getByTestId('menu-card-settings').press('Enter')
  const settings = page.getByTestId('settings-page')
  await expect(settings).toBeFocused()
  await page.keyboard.press('End')
  await expect.poll(() => settings.evaluate((screen) => screen.scrollTop)).toBeGreaterThan(100)

  await page.getByTestId('settings-licenses-link').focus()
  const header = await page.getByRole('navigation').boundingBox()
  for (let count = 0; count < 12; count += 1) {
    await page.keyboard.press('Shift+Tab')
    const focused = await page.locator(':focus').boundingBox()
    expect(focused?.y).toBeGreaterThan((header?.y ?? 0) + (header?.height ?? 0))
  }
})

test('every licence opens with its text', async ({ page }) => {
  await page.goto('/#lisanslar')
  await page.getByTestId('licenses-search').fill('ofl font bravura')
  await expect(page.getByTestId('license-item')).toHaveCount(1)
  await page.getByTestId('license-item').getByRole('button').press('Enter')
  await expect(page.getByTestId('license-text')).toContainText('SIL OPEN FONT LICENSE')
})

test('a first screen that loads slowly is announced', async ({ page }) => {
  let deliver = () => {}
  await page.route('**/MenuPage*.js', async (route) => {
    await new Promise<void>((arrive) => (deliver = arrive))
    await route.continue()
  })
  await page.goto('/#menu', { waitUntil: 'commit' })
  await expect(page.getByTestId('page-loading')).toBeVisible()
  deliver()
  await expect(page.getByTestId('menu-page')).toBeVisible()
})

test('a screen that cannot be loaded offers to try again', async ({ page }) => {
  await page.route('**/LicensesPage*.js', (route) => route.abort())
  await page.goto('/#lisanslar')
  const again = page.getByRole('button', { name: 'Yeniden yükle' })
  await expect(again).toBeVisible()
  await page.unrouteAll()
  await again.click()
  await expect(page.getByTestId('licenses-page')).toBeVisible()
})

test('a game that cannot be loaded leaves the way back to the map open', async ({ page }) => {
  await page.route('**/EchoGame*.js', (route) => route.abort())
  await page.goto('/#yol')
  await page.goto('/#yol/hafta-01?adim=5')
  await expect(page.locator('.rv-failure')).toBeVisible()
  await page.goBack()
  await expect(page.locator('.rv-failure')).toHaveCount(0)
})

test.describe('on a phone', () => {
  test.use({ viewport: { width: 390, height: 844 }, hasTouch: true })

  test('a double tap opens one screen, and touches nothing on it', async ({ page }) => {
    const heading = (name: string) => page.getByRole('heading', { level: 1, name, exact: true })
    const open = async (hash: string, title: string) => {
      await page.goto(`/${hash}`)
      await expect(heading(title)).toBeVisible()
    }
    /** The second tap comes when the new screen is there. */
    const tapTwiceTo = async (title: string, link: Locator) => {
      let opened = ''
      await tapTwice(link, async () => {
        await expect(heading(title)).toBeVisible()
        opened = page.url()
      })
      expect(page.url()).toBe(opened)
      await expect(heading(title)).toBeVisible()
    }

    await open('#yol/hafta-01?adim=3', 'Adım 3 / 13')
    await tapTwiceTo('Yol', page.getByRole('link', { name: 'Yola dön' }))

    await open('#menu', 'Tuvo Ravelo')
    await tapTwiceTo('Ayarlar', page.getByTestId('menu-card-settings'))
    await expect(page.getByTestId('settings-naming-preview')).toHaveText('Örnek: Do Re Mi')

    // On a phone held sideways, the button that skips Zunu's tune takes the place of the one that
    // went on.
    await page.setViewportSize({ width: 740, height: 310 })
    await page.evaluate(() => {
      const progress = { v: 1, completed: [1], unlockAll: true }
      localStorage.setItem('ravelo.yol.v1', JSON.stringify(progress))
    })
    await page.reload()
    await open('#yol/hafta-02?adim=13', 'Adım 13 / 13')
    await tapTwiceTo("Zunu'ya çal", page.getByTestId('yol-next'))
  })
})
