import { renameSync } from 'node:fs'
import { join } from 'node:path'
import { expect, type Page, test } from '@playwright/test'
import { serve } from '../tools/serve.mjs'
import { copyOfApp } from './copyOfApp'
import { routes } from './routes'

/** A first visit, until the app says that it works without a network. */
async function visitUntilReady(page: Page) {
  await page.goto('/#ayarlar')
  const status = page.getByTestId('settings-offline-status')
  await expect(status).toHaveAttribute('data-state', 'ready')
}

test('after the first visit every screen opens without a network', async ({ page, context }) => {
  await visitUntilReady(page)
  await context.setOffline(true)
  const missing: string[] = []
  page.on('requestfailed', (request) => {
    const isLeft = request.failure()?.errorText === 'net::ERR_ABORTED'
    const isNarration = request.url().endsWith('.mp3') // kept once it has been heard
    if (!isLeft && !isNarration) missing.push(request.url())
  })

  for (const route of routes) {
    await page.goto('about:blank')
    await page.goto(`/any/address${route}`)
    await expect(page.getByRole('main')).toBeVisible()
    await expect(page.getByTestId('page-loading')).toHaveCount(0)
    await expect(page.locator('.rv-failure')).toHaveCount(0)
  }
  expect(missing).toEqual([])

  await page.goto('/#ayarlar')
  await expect(page.getByTestId('settings-offline-status')).toHaveAttribute('data-state', 'ready')

  const packs = await page.evaluate(async () => {
    const addresses = Array.from(
      { length: 16 },
      (_, index) => `/packs/zunu-ile-bestecilik/hafta-${String(index + 1).padStart(2, '0')}.json`,
    )
    const answers = await Promise.all(addresses.map((address) => fetch(address)))
    return answers.filter((answer) => answer.ok).length
  })
  expect(packs).toBe(16)
})

test('narration that was heard once is there without a network, also in parts', async ({
  page,
  context,
}) => {
  await visitUntilReady(page)
  await context.route('**/heard.mp3', (route) =>
    route.fulfill({ contentType: 'audio/mpeg', body: 'abcdef' }),
  )
  await context.route('**/missing.mp3', (route) =>
    route.fulfill({ contentType: 'text/html', body: 'the page' }),
  )
  const fetchRange = (address: string) =>
    page.evaluate(async (url) => {
      const answer = await fetch(url, { headers: { range: 'bytes=2-3' } })
      return [answer.status, await answer.text()]
    }, address)

  expect(await fetchRange('/heard.mp3')).toEqual([206, 'cd'])
  await fetchRange('/missing.mp3')
  const kept = await page.evaluate(async () => {
    const cache = await caches.open('ravelo-media-v1')
    return (await cache.keys()).map((request) => new URL(request.url).pathname)
  })
  expect(kept).toEqual(['/heard.mp3'])

  await context.unrouteAll()
  await context.setOffline(true)
  expect(await fetchRange('/heard.mp3')).toEqual([206, 'cd'])
})

test('a new recording is heard in place of the one that was kept', async ({ page }) => {
  await visitUntilReady(page)
  const heard = await page.evaluate(async () => {
    const address = '/packs/zunu-ile-bestecilik/ses/hafta-01/adim-01.yeni.tr.mp3'
    const cache = await caches.open('ravelo-media-v1')
    await cache.put(address, new Response('old', { headers: { 'content-type': 'audio/mpeg' } }))
    return (await (await fetch(address)).blob()).size
  })
  expect(heard).toBeGreaterThan(10_000)
})

test('a first visit whose network fails says so, and gets ready when the network is back', async ({
  page,
}) => {
  const folder = copyOfApp()
  const [packs, lost] = [join(folder, 'packs'), join(folder, 'lost')]
  renameSync(packs, lost)
  await page.goto(`${await serve(0, folder)}#ayarlar`)
  const status = page.getByTestId('settings-offline-status')
  await expect(status).toHaveAttribute('data-state', 'failed')

  renameSync(lost, packs)
  await page.evaluate(() => window.dispatchEvent(new Event('online')))
  await expect(status).toHaveAttribute('data-state', 'ready')
})

test('a screen that is missing without a network says so, and opens when the network is back', async ({
  page,
  context,
}) => {
  await page.goto('/#menu')
  await expect(page.getByTestId('menu-page')).toBeVisible()
  await context.setOffline(true)
  await page.getByTestId('menu-card-settings').click()
  await expect(page.getByRole('alert')).toContainText('Bağlantı yok.')
  await page.getByRole('button', { name: 'Yeniden yükle' }).click()
  await page.waitForTimeout(500)
  await expect(page.getByRole('alert')).toContainText('Bağlantı yok.')
  await context.setOffline(false)
  await expect(page.getByTestId('settings-page')).toBeVisible()
})

test("the app isn't called ready while kept files are missing, and fetches them again", async ({
  page,
}) => {
  const folder = copyOfApp()
  const [packs, lost] = [join(folder, 'packs'), join(folder, 'lost')]
  await page.goto(`${await serve(0, folder)}#ayarlar`)
  const status = page.getByTestId('settings-offline-status')
  await expect(status).toHaveAttribute('data-state', 'ready')
  const countFiles = () =>
    page.evaluate(async () => {
      const name = (await caches.keys()).find((key) => key.includes('precache'))
      return name ? (await (await caches.open(name)).keys()).length : 0
    })
  const all = await countFiles()

  await page.evaluate(async () => {
    for (const name of await caches.keys()) await caches.delete(name)
  })
  renameSync(packs, lost)
  await page.reload()
  await expect(status).toHaveAttribute('data-state', 'failed')
  renameSync(lost, packs)
  await page.evaluate(() => window.dispatchEvent(new Event('online')))
  await expect(status).toHaveAttribute('data-state', 'ready')
  expect(await countFiles()).toBe(all)
})

// This happens on tablets that don't trust the certificate of a class's server.
test.describe('where the browser refuses the offline cache', () => {
  test.use({ serviceWorkers: 'block' })

  test('every screen and the other language still open in a gap of the network', async ({
    page,
    context,
  }) => {
    const last = page.waitForResponse(/hafta-16\.json/)
    await page.goto('/#menu')
    await (await last).finished()
    await context.setOffline(true)
    for (const route of routes) {
      await page.evaluate((hash) => {
        window.location.hash = hash
      }, route)
      await expect(page.getByRole('main')).toBeVisible()
      await expect(page.getByTestId('page-loading')).toHaveCount(0)
      await expect(page.locator('.rv-failure')).toHaveCount(0)
    }
    await page.evaluate(() => {
      window.location.hash = '#yol/hafta-01?adim=6'
    })
    await expect(page.getByTestId('yol-maze')).toBeVisible()

    await page.evaluate(() => {
      window.location.hash = '#ayarlar'
    })
    await page.getByTestId('settings-language-en').click()
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Settings')
  })
})

test('a browser that knows no offline cache brings every lesson at once', async ({ page }) => {
  await page.addInitScript(() => Reflect.deleteProperty(Navigator.prototype, 'serviceWorker'))
  const last = page.waitForResponse(/hafta-16\.json/)
  await page.goto('/#menu')
  expect((await last).ok()).toBe(true)
})
