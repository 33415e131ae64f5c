import { type Browser, expect, type Page, test } from '@playwright/test'
import { type Card, copyCard, joinLesson, openClass } from './class'
import { type Cloud, startCloud } from './cloud'
import { hear, listen } from './ears'
import { ways } from './ways'

let cloud: Cloud
test.beforeAll(async () => {
  test.setTimeout(300_000)
  cloud = await startCloud()
})
test.afterAll(() => cloud?.stop())

/** A child with a tablet of its own, who copies a card. */
async function arrive(browser: Browser, card: Card): Promise<Page> {
  const tablet = await browser.newContext({ locale: 'tr-TR' })
  const child = await tablet.newPage()
  await listen(child)
  await child.goto(`${cloud.address}/#giris?kod=1`)
  await copyCard(child, card)
  return child
}

test('a class gets in, plays what it is sent, and its answers come back', async ({
  page,
  browser,
}) => {
  const cards = await openClass(page, cloud, ['s1', 's2'])
  const children = await Promise.all(cards.map((card) => arrive(browser, card)))
  const together = (play: (child: Page) => Promise<void>) => Promise.all(children.map(play))

  await page.getByRole('tab', { name: 'Bu haftanın paketi' }).click()
  await page.getByRole('button', { name: 'Canlı dersi başlat' }).click()
  await together(joinLesson)

  // The fifth week is still locked for everybody.
  await page.getByRole('combobox', { name: 'Hafta' }).selectOption('5. hafta')
  await expect(page.getByText('Adım 1 / ')).toBeVisible()
  for (let step = 1; step < 5; step++) await page.getByRole('button', { name: 'Sonraki' }).click()
  await page.getByRole('button', { name: 'Bu adımı sınıfa gönder' }).click()
  await together(async (child) => {
    await expect(child.getByText('Taşlara sırayla bas')).toBeVisible()
    await child.getByRole('button', { name: 'Başla' }).click()
    await expect(child.getByTestId('yol-target')).toBeVisible()
    await ways.pad!(child)
    await expect(child.getByText('Yaptın!')).toBeVisible()
  })

  await page.getByRole('tab', { name: 'Canlı ders' }).click()
  await page.getByLabel('Tur sayısı').selectOption('1')
  await page.getByRole('button', { name: 'Eve döndü mü? turunu gönder' }).click()
  await together(async (child) => {
    await child.getByRole('button', { name: 'Aç', exact: true }).click()
    await child.getByRole('button', { name: 'Oyunu başlat' }).click()
    const tune = await hear(child, 4, () => child.getByTestId('game-play').click())
    await child.getByTestId(tune[3]!.p % 12 === 0 ? 'game-home' : 'game-away').click()
    await child.getByRole('link', { name: 'Derse dön' }).click()
  })
  for (const code of ['s1', 's2'])
    await expect(page.getByRole('row', { name: `${code} %100` })).toBeVisible()

  // On the children's own path the week is as it was.
  await together(async (child) => {
    await child.goto(`${cloud.address}/#yol/hafta-05`)
    await expect(child.getByText('Bu hafta henüz kilitli.')).toBeVisible()
  })
})
