import { test as base, expect, type Page } from '@playwright/test'
import { clipsText } from '../src/handoff/fixture'
import { withBuiltApp } from '../tools/builtApp.mjs'

const korvoAddress = 'http://korvo.test/'

/** The app as it is built where Korvo has an address of its own. */
const test = base.extend<object, { ravelo: string }>({
  ravelo: [
    // biome-ignore lint/correctness/noEmptyPattern: the fixture needs no other
    async ({}, use) => {
      process.env.VITE_KORVO_ADDRESS = korvoAddress
      process.env.VITE_KORVO_ORIGINS = korvoAddress
      await withBuiltApp(use)
    },
    { scope: 'worker' },
  ],
})

const record = { createdAt: Date.now(), target: 'ravelo', file: clipsText }

/** Keeps what waits in the library, and sees it open in the editor. */
async function keepMusic(page: Page) {
  await expect(page).toHaveURL(/#parcalar$/)
  await expect(page.getByText('1 nota geldi')).toBeVisible()
  await page.getByLabel('Parça adı').fill('Korvo ezgisi')
  await page.getByRole('button', { name: 'Onayla ve aç' }).click()
  await expect(page).toHaveURL(/#editor$/)
  await expect(page.getByLabel('Parça adı')).toHaveValue('Korvo ezgisi')
}

// One build serves them all.
test.describe.configure({ mode: 'default' })

test.beforeEach(async ({ context }) => {
  await context.route(`${korvoAddress}**`, (route) =>
    route.fulfill({ contentType: 'text/html', body: '<title>Korvo</title>' }),
  )
})

test('Korvo opens Ravelo in a second window and gives it music', async ({ page, ravelo }) => {
  await page.goto(korvoAddress)
  const opening = page.waitForEvent('popup')
  const answer = page.evaluate(
    ([address, sent]) => {
      const nonce = 'from-korvo-1'
      const message = { channel: 'tuvo-bridge', nonce, target: 'ravelo' }
      const opened = window.open(`${address}?bridge=${nonce}`)
      return new Promise((resolve) => {
        window.addEventListener('message', ({ data }) => {
          if (data.kind === 'ack') resolve(data)
          const payload = { ...message, kind: 'payload', record: { ...sent, id: nonce } }
          if (data.kind === 'ready') opened?.postMessage(payload, address)
        })
      })
    },
    [ravelo, record] as const,
  )
  await keepMusic(await opening)
  expect(await answer).toMatchObject({ kind: 'ack', ok: true })
})

test('a piece goes to Korvo in a second window', async ({ page, ravelo }) => {
  await page.goto(`${ravelo}#parcalar`)
  const opening = page.waitForEvent('popup')
  await page.getByRole('button', { name: 'Tuvo Korvo’da aç' }).click()
  const korvo = await opening
  const piece = await korvo.evaluate(() => {
    const nonce = new URLSearchParams(window.location.search).get('bridge')
    const message = { channel: 'tuvo-bridge', nonce, target: 'korvo' }
    const say = (more: object) =>
      window.opener.postMessage({ ...message, ...more }, new URL(document.referrer).origin)
    return new Promise((resolve) => {
      window.addEventListener('message', ({ data }) => {
        say({ kind: 'ack', ok: true })
        resolve(JSON.parse(data.record.file))
      })
      say({ kind: 'ready' })
    })
  })
  expect(piece).toMatchObject({ format: 'tuvo-kiremo', meta: { title: 'İlk parçam' } })
  await expect(page.getByText('Korvo yeni sekmede açıldı.')).toBeVisible()
})

test('music left by a page beside Ravelo is found by its address, and asks before it covers unsaved work', async ({
  page,
}) => {
  await page.goto('/#editor')
  await page.getByRole('button', { name: 'Örnek' }).click()
  await page.evaluate(
    (left) =>
      new Promise((resolve) => {
        const opening = indexedDB.open('tuvo-handoff', 1)
        opening.onupgradeneeded = () =>
          opening.result.createObjectStore('handoff', { keyPath: 'id' })
        opening.onsuccess = () => {
          const transaction = opening.result.transaction('handoff', 'readwrite')
          transaction.objectStore('handoff').put(left)
          transaction.oncomplete = resolve
        }
      }),
    { ...record, id: 'left' },
  )
  await page.goto('/?import=left')
  await expect(page).toHaveURL('/#parcalar')
  await page.getByRole('button', { name: 'Onayla ve aç' }).click()
  await page.getByRole('button', { name: /^Kaydedilmemiş değişiklik var/ }).click({ delay: 600 })
  await expect(page).toHaveURL('/#editor')
  await expect(page.getByLabel('Parça adı')).toHaveValue('Korvo’dan gelen')
})
