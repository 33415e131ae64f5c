import type { Page } from '@playwright/test'

/** The middle of a cell on the board; rows count from the top. */
export async function cellOnBoard(
  page: Page,
  row: number,
  step: number,
  steps: number,
): Promise<[x: number, y: number]> {
  const rows = await page.getByRole('grid').getByRole('row').count()
  const box = (await page.locator('.board-steps').boundingBox())!
  return [box.x + ((step + 0.5) * box.width) / steps, box.y + ((row + 0.5) * box.height) / rows]
}
