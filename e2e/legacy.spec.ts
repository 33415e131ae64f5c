import { expect, test } from '@playwright/test'

test('the old editor’s draft is open at the first start', async ({ page }) => {
  await page.addInitScript(() => {
    const draft = { title: 'Eski taslak', cycle: '8', notes: [{ d: 4, s: 0, l: 2 }] }
    localStorage.setItem('tuvo-ravelo-taslak', JSON.stringify(draft))
  })
  await page.goto('/#editor')
  await expect(page.getByLabel('Parça adı')).toHaveValue('Eski taslak')
  await expect(page.getByRole('grid').getByRole('gridcell')).toHaveCount(1)
  await expect(page.getByText('Kaydedilmedi')).toBeVisible()

  await page.getByLabel('Parça adı').fill('Yeni taslak')
  await page.reload()
  await expect(page.getByLabel('Parça adı')).toHaveValue('Yeni taslak')
})
