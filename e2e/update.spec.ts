import { appendFileSync, readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, type Page, test } from '@playwright/test'
import { serve } from '../tools/serve.mjs'
import { copyOfApp } from './copyOfApp'

function countLoads(page: Page): { loads: number } {
  const counter = { loads: 0 }
  page.on('load', () => {
    counter.loads += 1
  })
  return counter
}

/** Renames the files of the app, as the next version would, and leaves its content as it is. */
function renameModules(folder: string): void {
  renameSync(join(folder, 'assets'), join(folder, 'next'))
  const scripts = readdirSync(join(folder, 'next')).filter((name) => name.endsWith('.js'))
  for (const name of ['index.html', ...scripts.map((script) => join('next', script))]) {
    const text = readFileSync(join(folder, name), 'utf8')
    writeFileSync(join(folder, name), text.replaceAll('assets/', 'next/'))
  }
}

test('a new version is offered, taken with one touch, and leaves no other window blank', async ({
  context,
}) => {
  const folder = copyOfApp()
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

test.describe('without an offline cache', () => {
  test.use({ serviceWorkers: 'block' })

  test('a lesson goes on at its step when a new version has taken the place of its files', async ({
    page,
  }) => {
    const folder = copyOfApp()
    await page.addInitScript(() => {
      // The worker never gets ready, so the app doesn't load everything in its place.
      navigator.serviceWorker.register = () => new Promise(() => {})
      const progress = { v: 1, completed: [], unlockAll: true }
      localStorage.setItem('ravelo.yol.v1', JSON.stringify(progress))
    })
    await page.goto(`${await serve(0, folder)}#yol/hafta-01?adim=4`)
    await expect(page.getByTestId('yol-scene')).toBeVisible()
    const counter = countLoads(page)
    renameModules(folder)
    await page.getByTestId('yol-next').click()
    await expect(page.getByTestId('yol-echo')).toBeVisible()
    expect(counter.loads).toBe(1)
    await expect(page).toHaveURL(/#yol\/hafta-01\?adim=5$/)
  })
})
