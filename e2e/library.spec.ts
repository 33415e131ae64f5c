import { readFile } from 'node:fs/promises'
import { expect, type Locator, test } from '@playwright/test'
import { cellOnBoard } from './board'

test('a piece is kept, leaves as a file, and comes home', async ({ page }) => {
  await page.goto('/#editor')
  await page.getByPlaceholder('Parçana bir ad ver').fill('Bahar')
  await page.mouse.click(...(await cellOnBoard(page, 0, 1, 8)))
  await page.getByRole('button', { name: 'Kaydet' }).click()
  await page.getByRole('link', { name: 'Parçalarım' }).click()

  const row = page.getByRole('listitem').filter({ hasText: 'Bahar' })
  await expect(row).toHaveCount(1)
  await row.getByText('Dışa aktar').click()
  const download = page.waitForEvent('download')
  await row.getByRole('button', { name: 'Paket (ZIP)' }).click()
  const file = await download
  expect(file.suggestedFilename()).toBe('Bahar.zip')
  const archive = await readFile(await file.path())

  // Deleting asks; the first tap alone harms nothing.
  await row.getByRole('button', { name: 'Sil' }).click()
  await row.getByRole('button', { name: 'Emin misin? Bir daha bas' }).click({ delay: 600 })
  await expect(page.getByText('Henüz kayıtlı parça yok.')).toBeVisible()

  const bundle = { name: 'Bahar.zip', mimeType: 'application/zip', buffer: archive }
  await page.getByLabel('Dosya aç').setInputFiles(bundle)
  await expect(page.getByText('Paket içe alındı: 1 parça.')).toBeVisible()
  await page.getByLabel('Dosya aç').setInputFiles(bundle)
  await expect(row).toHaveCount(2)

  await row.first().getByRole('button', { name: 'Yeniden adlandır' }).click()
  await page.getByLabel('Yeniden adlandır').fill('Bahar Dansı')
  await page.keyboard.press('Enter')
  await expect(row.getByText('Bahar Dansı')).toBeVisible()

  // The deleted piece is still open, and nowhere else: nothing takes its place without a question.
  await row.first().getByRole('button', { name: 'Aç', exact: true }).click()
  await row
    .first()
    .getByRole('button', { name: 'Kaydedilmemiş değişiklik var' })
    .click({ delay: 600 })
  await expect(page.getByPlaceholder('Parçana bir ad ver')).toHaveValue('Bahar Dansı')
  await expect(page.getByRole('gridcell')).toHaveCount(7)

  // Its block leads back to the open piece, also when that holds more than the saved one.
  await page.mouse.click(...(await cellOnBoard(page, 0, 2, 8)))
  await page.getByRole('link', { name: 'Parçalarım' }).click()
  await row.first().getByRole('button', { name: 'Aç', exact: true }).click()
  await expect(page.getByRole('gridcell')).toHaveCount(8)
})

test('the notebook keeps what was played on stage', async ({ page }) => {
  await page.goto('/#editor')
  await page.getByPlaceholder('Parçana bir ad ver').fill('h03_Dans')
  await page.getByRole('button', { name: 'Kaydet' }).click()
  await expect(page.getByText('Kaydedildi: h03_Dans')).toBeVisible()
  await page.goto('/#defter')
  const week = page.getByRole('region', { name: '3. hafta' })
  await week.getByLabel('Sahnede çaldım').check()
  await page.reload()
  await expect(week.getByLabel('Sahnede çaldım')).toBeChecked()
  await expect(page.getByText('1 eser · 1 hafta · sahnede 1')).toBeVisible()
})

test.describe('for a child who taps everything twice', () => {
  test.use({ hasTouch: true })

  test('pieces are made once, and a piece opens as it was saved', async ({ page }) => {
    const rows = page.getByRole('listitem')
    const tapTwice = (button: Locator) => button.dblclick({ delay: 40 })
    await page.goto('/#menu')
    await tapTwice(page.getByTestId('menu-card-editor'))
    await tapTwice(page.getByRole('button', { name: '+ Bölüm' }))
    await expect(page.getByRole('button', { name: '+B', exact: true })).toBeVisible()
    await expect(page.getByRole('button', { name: '+C', exact: true })).toHaveCount(0)
    await tapTwice(page.getByRole('button', { name: 'Geri al' }))
    await tapTwice(page.getByRole('button', { name: 'Çal', exact: true }))
    await expect(page.getByRole('button', { name: 'Durdur' })).toBeVisible()
    await tapTwice(page.getByRole('button', { name: 'Kaydet' }))
    await tapTwice(page.getByRole('link', { name: 'Parçalarım' }))
    await tapTwice(page.getByRole('button', { name: 'Çoğalt' }))
    await expect(page.getByText('(kopya)')).toBeVisible()
    await expect(rows).toHaveCount(2)

    await page.goto('/#duet')
    await page.getByTestId('duet-piece').first().click()
    await tapTwice(page.getByTestId('duet-merge'))
    await expect(page.getByTestId('duet-open')).toBeVisible()
    await page.goto('/#parcalar')
    await expect(rows).toHaveCount(3)
    await tapTwice(rows.last().getByRole('button', { name: 'Aç', exact: true }))
    await expect(page.getByRole('gridcell')).toHaveCount(6)
  })
})
