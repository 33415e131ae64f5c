import { expect, type Page, test } from '@playwright/test'
import { type Cloud, startCloud } from './cloud'
import { hear, listen } from './ears'

let cloud: Cloud
test.beforeAll(async () => {
  test.setTimeout(300_000)
  cloud = await startCloud()
})
test.afterAll(() => cloud?.stop())

/** A teacher's way, as the README tells it. Answers with the codes of the first card. */
async function openClass(page: Page): Promise<string[]> {
  const press = (name: string) => page.getByRole('button', { name }).click()
  await page.goto(cloud.address)
  await page.getByRole('link', { name: 'Yola dön' }).click()
  await page.getByRole('link', { name: 'Ana menü' }).click()
  await page.getByRole('link', { name: 'Giriş' }).click()
  await page.getByRole('tab', { name: 'Öğretmen' }).click()
  await page.getByLabel('E-posta').fill('ogretmen@example.org')
  await page.getByLabel('Parola').fill('uzun bir parola')
  await page.getByLabel('Davet kodu').fill(cloud.invite)
  await press('Davet koduyla kayıt ol')
  await page.getByRole('link', { name: 'Öğretmen panosu' }).click()
  await page.getByLabel('Sınıf adı').fill('2-A')
  await press('Sınıf aç')
  // The place for the codes has the focus already.
  await expect(page.getByLabel('Öğrenci kodları')).toBeFocused()
  await page.keyboard.type('s1\ns2')
  await press('Kodları ekle')
  await press('Tüm öğrenciler için kart hazırla')
  await expect(page.getByRole('button', { name: 'Yazdır' })).toBeVisible()
  return page.getByRole('definition').allTextContents()
}

async function joinLesson(page: Page, [joinCode, studentCode, card]: string[]): Promise<void> {
  await page.goto(`${cloud.address}/#menu`)
  await page.getByRole('link', { name: 'Derse katıl' }).click()
  // Without the card's own code a child finds nobody, but the way to its class.
  await page.getByLabel('Sınıf kodu').fill(joinCode!)
  await page.getByLabel('Öğrenci kodu').fill(studentCode!)
  await page.getByRole('button', { name: 'Bağlan' }).click()
  await page.getByRole('link', { name: 'Kodum var' }).click()
  await page.getByLabel('Sınıf kodu').fill(joinCode!)
  await page.getByLabel('Öğrenci kodu', { exact: true }).fill(studentCode!)
  await page.getByLabel('Kart kodu').fill(card!)
  await page.getByRole('button', { name: 'Sınıfa gir' }).click()
  await page.getByRole('link', { name: 'Derse katıl' }).click()
  await page.getByRole('button', { name: 'Bağlan' }).click()
  await expect(page.getByText('Bağlısın')).toBeVisible()
}

test('a lesson reaches a child, whose answer survives a gap in the network', async ({
  page,
  browser,
}) => {
  const card = await openClass(page)
  await page.getByRole('tab', { name: 'Bu haftanın paketi' }).click()
  await page.getByRole('button', { name: 'Canlı dersi başlat' }).click()
  const tablet = await browser.newContext({ locale: 'tr-TR' })
  const child = await tablet.newPage()
  await listen(child)
  await joinLesson(child, card)
  await page.getByRole('button', { name: 'Bu adımı sınıfa gönder' }).click()
  await expect(child.getByText('adım 1 / ')).toBeVisible()

  await page.getByRole('tab', { name: 'Canlı ders' }).click()
  await expect(page.getByText('Bağlı öğrenci: 1 / 2')).toBeVisible()
  await page.getByLabel('Tur sayısı').selectOption('1')
  const sendGame = page.getByRole('button', { name: 'Eve döndü mü? turunu gönder' })
  await sendGame.click()
  const game = child.getByRole('listitem').filter({ hasText: 'Eve döndü mü?' })
  await game.getByRole('button', { name: 'Aç', exact: true }).click()
  await child.getByRole('button', { name: 'Oyunu başlat' }).click()

  await tablet.setOffline(true)
  const tune = await hear(child, 4, () => child.getByTestId('game-play').click())
  await child.getByTestId(tune[3]!.p % 12 === 0 ? 'game-home' : 'game-away').click()
  await expect(child.getByText('Sonuç gönderilemedi')).toBeVisible()
  await sendGame.click()
  await tablet.setOffline(false)
  await expect(page.getByRole('row', { name: 's1 %100' })).toBeVisible()
  await child.getByRole('link', { name: 'Derse dön' }).click()
  await expect(child.getByRole('listitem')).toHaveCount(3)

  // Whoever comes back finds the latest on top again.
  await child.reload()
  await child.getByRole('button', { name: 'Bağlan' }).click()
  await expect(child.getByRole('listitem')).toHaveText([/Eve döndü mü/, /Eve döndü mü/, /adım 1/])
})
