import { appendFileSync, cpSync, mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, type Page, test } from '@playwright/test'
import { serve } from '../tools/serve.mjs'

function countLoads(page: Page): { loads: number } {
  const counter = { loads: 0 }
  page.on('load', () => {
    counter.loads += 1
  })
  return counter
}

test('a new version is offered, taken with one touch, and leaves no other window blank', async ({
  context,
}) => {
  const folder = mkdtempSync(join(tmpdir(), 'ravelo-'))
  cpSync(process.env.DIST ?? 'dist', folder, { recursive: true })
  const address = await serve(0, folder)

  const [page, other] = [await context.newPage(), await context.newPage()]
  for (const window of [page, other]) {
    await window.goto(`${address}#ayarlar`)
    await expect(window.getByTestId('settings-offline-status')).toHaveAttribute(
      'data-state',
      'ready',
    )
  }
  await expect(page.getByTestId('header-update')).toHaveCount(0)

  appendFileSync(join(folder, 'worker.js'), '\n// The next version')
  await page.evaluate(async () => (await navigator.serviceWorker.ready).update())
  const [counter, otherCounter] = [countLoads(page), countLoads(other)]
  await page.getByTestId('header-update').getByRole('button').click()
  await expect.poll(() => counter.loads).toBe(1)
  await expect(page.getByTestId('settings-page')).toBeVisible()
  await expect(page.getByTestId('header-update')).toHaveCount(0)

  await expect(other.getByTestId('settings-page')).toBeVisible()
  expect(otherCounter.loads).toBe(0)
  await other.getByTestId('settings-licenses-link').click()
  await expect.poll(() => otherCounter.loads).toBe(1)
  await expect(other.getByTestId('licenses-page')).toBeVisible()
})
