import { type Browser, type BrowserContextOptions, expect, type Page } from '@playwright/test'
import type { Cloud } from './cloud'

/** Another tablet, or a copy of one. */
export async function newTablet(
  browser: Browser,
  { address }: Cloud,
  options: BrowserContextOptions = {},
): Promise<Page> {
  const context = await browser.newContext({ baseURL: address, locale: 'tr-TR', ...options })
  return context.newPage()
}

export const pieceTitle = (page: Page) => page.getByPlaceholder('Parçana bir ad ver')

/** Gives the open piece a name and saves it. */
export async function savePiece(page: Page, title: string): Promise<void> {
  await page.goto('/#editor')
  await pieceTitle(page).fill(title)
  await page.getByRole('button', { name: 'Kaydet' }).click()
  await expect(page.getByText(`Kaydedildi: ${title}`)).toBeVisible()
}

/** Nothing waits to be sent any more. */
export async function expectSynced(page: Page, status = 'Parçaların sunucuda.'): Promise<void> {
  await page.goto('/#giris')
  await expect(page.getByTestId('sync-status')).toHaveText(status)
}
