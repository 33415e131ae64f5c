import { expect, test } from '@playwright/test'

test('a teacher opens a class, and a child joins her lesson from another window', async ({
  page,
  context,
}) => {
  await page.goto('/#ogretmen')
  await page.getByLabel('Sınıf adı').fill('2-A')
  await page.getByRole('button', { name: 'Sınıf aç' }).click()
  await page.getByLabel('Öğrenci kodları').fill('s1\ns2\ns10\nbir ad')
  await page.getByRole('button', { name: 'Kodları ekle' }).click()
  await expect(page.getByText('Kod desenine uymayan satırlar eklenmedi.')).toBeVisible()
  await page.getByRole('button', { name: 'Tüm öğrenciler için kart hazırla' }).click()
  await expect(page.getByText('Kartlar (3)')).toBeVisible()

  // On paper there are only the cards.
  await page.emulateMedia({ media: 'print' })
  await expect(page.getByText('Derse katılmak için')).toHaveCount(3)
  await expect(page.getByText('Derse katılmak için').first()).toBeVisible()
  for (const hidden of ['Öğretmen panosu', 'Yazdır', 'Sınıflar'])
    await expect(page.getByText(hidden, { exact: true })).toBeHidden()
  await page.emulateMedia({ media: 'screen' })

  // The class is still there after a restart.
  await page.reload()
  await page.getByRole('button', { name: 'Sınıfı seç' }).click()
  await page.getByRole('tab', { name: 'Canlı ders' }).click()
  // Many people double-click whatever they see.
  await page.getByRole('button', { name: 'Canlı dersi başlat' }).dblclick()
  const started = await page.getByText('Canlı ders açık · ').textContent()

  const tablet = await context.newPage()
  await tablet.goto('/#ders')
  await tablet.getByLabel('Sınıf kodu').fill(started!.slice(-6).toLowerCase())
  await tablet.getByLabel('Öğrenci kodu').fill('s2')
  await tablet.getByRole('button', { name: 'Bağlan' }).click()
  await expect(tablet.getByText('Bağlısın')).toBeVisible()
  await expect(page.getByText('Bağlı öğrenci: 1 / 3')).toBeVisible()

  await page.getByLabel('Tur sayısı').selectOption('1')
  await page.getByRole('button', { name: 'Eve döndü mü? turunu gönder' }).click()
  await tablet.getByRole('button', { name: 'Aç', exact: true }).click()
  await tablet.getByRole('button', { name: 'Oyunu başlat' }).click()
  await tablet.getByTestId('game-play').click()
  await tablet.getByTestId('game-home').click()
  await expect(tablet.getByText('Sonucun öğretmene gönderildi.')).toBeVisible()
  const answer = page.getByRole('row', { name: /^s2 %(0|100) / })
  await expect(answer).toBeVisible()

  // An update reloads every window of the computer: nobody has to begin anew.
  await Promise.all([page.reload(), tablet.reload()])
  await expect(tablet.getByText('Bağlısın')).toBeVisible()
  await page.getByRole('tab', { name: 'Canlı ders' }).click()
  await expect(page.getByText('Bağlı öğrenci: 1 / 3')).toBeVisible()
  await expect(answer).toBeVisible()

  // The week's first step reaches the child who waits in the lesson, and the board shows it too.
  await page.getByRole('tab', { name: 'Bu haftanın paketi' }).click()
  await page.getByRole('button', { name: 'Bu adımı sınıfa gönder' }).click()
  await expect(page.getByText('Adım sınıfa gönderildi.')).toBeVisible()
  await expect(tablet.getByText('adım 1 / ')).toBeVisible()
  await page.getByRole('button', { name: 'Akıllı tahta modu' }).click()
  await expect(page.getByText('1 öğrenci bağlı · 0 / 0 sonuç')).toBeVisible()

  // The class does the step together on the board, and comes back to it.
  await page.getByRole('link', { name: 'Başla' }).click()
  await expect(page.getByTestId('yol-player')).toBeVisible()
  await page.getByRole('link', { name: 'Derse dön' }).click()
  await expect(page.getByText('1 öğrenci bağlı')).toBeVisible()
})
