import { type Browser, expect, type Page, test } from '@playwright/test'
import { type Card, copyCard, joinLesson, openClass, shownCards } from './class'
import { type Cloud, startCloud } from './cloud'
import { hear, listen } from './ears'
import { newTablet } from './tablet'

let cloud: Cloud
test.beforeAll(async () => {
  test.setTimeout(300_000)
  cloud = await startCloud()
})
test.afterAll(() => cloud?.stop())

/** As children copy: small letters, and digits for the letters that look like them. */
const miscopied = (card: Card) =>
  card.map((code) => code.replace(/O/g, '0').replace(/I/g, '1').toLowerCase()) as Card

/** A child with a tablet of its own, who copies a card. */
async function arrive(browser: Browser, card: Card): Promise<Page> {
  const child = await newTablet(browser, cloud)
  await listen(child)
  await copyCard(child, cloud, miscopied(card))
  return child
}

test('a class gets in, plays what it is sent, and its answers come back', async ({
  page,
  browser,
}) => {
  const codes = ['OGR-01', 'OGR-02']
  const cards = await openClass(page, cloud, codes)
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
    const stones = child.getByTestId('yol-target').locator('[data-degree]')
    for (const stone of await stones.all())
      await child.getByTestId(`yol-pad-${await stone.getAttribute('data-degree')}`).click()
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
  for (const code of codes)
    await expect(page.getByRole('row', { name: `${code} %100` })).toBeVisible()
  await page.getByRole('button', { name: 'Akıllı tahta modu' }).click()
  await expect(page.getByText('2 öğrenci bağlı · 2 / 2 sonuç')).toBeVisible()

  // A reload brings back the lesson, and so does its next start.
  await page.reload()
  await page.getByRole('tab', { name: 'Canlı ders' }).click()
  await page.getByRole('combobox', { name: 'Sınıf' }).selectOption({ index: 1 })
  const press = (name: string) => page.getByRole('button', { name }).click()
  await press('Canlı dersi başlat')
  await expect(page.getByRole('button', { name: 'Etkinliği kapat' })).toHaveCount(2)
  for (const name of ['Canlı dersi bitir', 'Canlı dersi başlat']) {
    // Sooner, it counts as the second half of a double click.
    await page.waitForTimeout(1000)
    await press(name)
  }
  await expect(page.getByRole('row', { name: 'OGR-02 %100' })).toBeVisible()
  await expect(page.getByRole('button', { name: 'Etkinliği kapat' })).toHaveCount(2)

  // On the children's own path the week is as it was.
  await together(async (child) => {
    await child.goto('/#yol/hafta-05')
    await expect(child.getByText('Bu hafta henüz kilitli.')).toBeVisible()
  })

  // Homework shows on tablets that have been open all along.
  await page.getByRole('tab', { name: 'Ödevler' }).click()
  await page.getByRole('button', { name: 'Ödevi gönder' }).click()
  await expect(page.getByText('2 öğrenciye gönderildi.')).toBeVisible()
  await together(async (child) => {
    await child.getByRole('link', { name: 'Yola dön' }).click()
    await expect(child.getByRole('link', { name: /^Ödevlerim: .*1/ })).toBeVisible()
  })

  // On the next day there is one more child. The others need nothing new, not even on another tablet.
  await page.getByRole('tab', { name: 'Sınıflar' }).click()
  await page.getByRole('button', { name: '2-A sınıfını arşivle' }).click()
  await expect(page.getByText('Bu sınıfın dersi sürüyor.')).toBeVisible()
  await page.getByLabel('Öğrenci kodları').fill('OGR-03')
  await page.getByRole('button', { name: 'Kodları ekle' }).click()
  await page.getByRole('button', { name: 'Seçilenler için kart hazırla' }).click()
  await expect(page.getByText('Kartlar (1)')).toBeVisible()
  await page.getByRole('button', { name: 'Tüm öğrenciler için kart hazırla' }).click()
  await expect(page.getByText('Kartlar (3)')).toBeVisible()
  await together(async (child) => {
    await child.goto('/#ders')
    await child.reload()
    await joinLesson(child)
  })
  await joinLesson(await arrive(browser, cards[0]!))

  // A card was lost: once its child has come in with the new one, whoever used the old one is out.
  const [renewed] = await shownCards(page)
  await joinLesson(await arrive(browser, renewed!))
  const [first, second] = children
  await expect(first!.getByText('Girişin sona erdi.')).toBeVisible()
  await expect(first!.getByLabel('Kart kodu')).toBeVisible()
  await expect(second!.getByText('Bağlısın')).toBeVisible()
})
