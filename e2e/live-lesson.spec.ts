import { expect, test } from '@playwright/test'
import { copyCard, joinLesson, openClass } from './class'
import { type Cloud, startCloud } from './cloud'
import { hear, listen } from './ears'
import { newTablet } from './tablet'

let cloud: Cloud
test.beforeAll(async () => {
  test.setTimeout(300_000)
  cloud = await startCloud()
})
test.afterAll(() => cloud?.stop())

test('a lesson reaches a child, whose answer survives a gap in the network', async ({
  page,
  browser,
}) => {
  const [card] = await openClass(page, cloud, ['s1', 's2'])
  await page.getByRole('tab', { name: 'Bu haftanın paketi' }).click()
  await page.getByRole('button', { name: 'Canlı dersi başlat' }).click()
  const child = await newTablet(browser, cloud)
  await listen(child)
  await copyCard(child, cloud, card!)
  await joinLesson(child)
  await page.getByRole('button', { name: 'Bu adımı sınıfa gönder' }).click()
  await expect(child.getByText('adım 1 / ')).toBeVisible()

  // Whoever still plays hears that the teacher has moved on, and can follow.
  const sendNextStep = async () => {
    await page.getByRole('button', { name: 'Sonraki' }).click()
    // Sooner, it counts as the second half of a double click.
    await page.waitForTimeout(600)
    await page.getByRole('button', { name: 'Bu adımı sınıfa gönder' }).click()
  }
  await sendNextStep()
  await expect(child.getByText('adım 2 / ')).toBeVisible()
  await child.getByRole('button', { name: 'Başla' }).first().click()
  await expect(child.getByTestId('yol-pad-1')).toBeVisible()
  await sendNextStep()
  await expect(child.getByText('Öğretmeninden yeni etkinlik')).toBeVisible()
  await child.getByRole('button', { name: 'Derse dön' }).click()
  await expect(child.getByText('adım 3 / ')).toBeVisible()

  await page.getByRole('tab', { name: 'Canlı ders' }).click()
  await expect(page.getByText('Bağlı öğrenci: 1 / 2')).toBeVisible()
  await page.getByLabel('Tur sayısı').selectOption('1')
  const sendGame = page.getByRole('button', { name: 'Eve döndü mü? turunu gönder' })
  await sendGame.click()
  const game = child.getByRole('listitem').filter({ hasText: 'Eve döndü mü?' })
  await game.getByRole('button', { name: 'Aç', exact: true }).click()
  await child.getByRole('button', { name: 'Oyunu başlat' }).click()

  await expect(child.getByTestId('game-play')).toBeVisible()

  await child.context().setOffline(true)
  const tune = await hear(child, 4, () => child.getByTestId('game-play').click())
  await child.getByTestId(tune[3]!.p % 12 === 0 ? 'game-home' : 'game-away').click()
  await expect(child.getByText('Sonuç gönderilemedi')).toBeVisible()
  await sendGame.click()
  await child.context().setOffline(false)
  // Only the newest table is open.
  await page.getByText('1 / 2 öğrenci sonuç gönderdi.').click()
  await expect(page.getByRole('row', { name: 's1 %100' })).toBeVisible()
  await child.getByRole('link', { name: 'Derse dön' }).click()
  await expect(child.getByRole('listitem')).toHaveCount(5)

  // Whoever comes back finds the latest on top again.
  await child.reload()
  await child.getByRole('button', { name: 'Bağlan' }).click()
  await expect(child.getByRole('listitem')).toHaveText([
    ...[/Eve döndü mü/, /Eve döndü mü/],
    ...[/adım 3/, /adım 2/, /adım 1/],
  ])
})
