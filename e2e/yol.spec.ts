import { expect, type Page, test } from '@playwright/test'
import { cellOnBoard } from './board'
import { hear, listen } from './ears'

const player = (page: Page) => page.getByTestId('yol-player')
const bubble = (page: Page) => page.getByTestId('yol-bubble')
const next = (page: Page) => page.getByTestId('yol-next')
const HOME = 60

async function playPads(page: Page, degrees: (string | number)[]) {
  for (const degree of degrees) await page.getByTestId(`yol-pad-${degree}`).click()
}

/** How a child passes each kind of step. A game that isn't built yet only wants to be passed. */
const ways: Record<string, (page: Page) => Promise<void>> = {
  async listen(page) {
    const isFirst = await page.getByText('Adım 1 / 13').isVisible()
    const tune = await hear(page, isFirst ? 5 : 4, () => page.getByTestId('yol-play').click())
    await expect(page.getByTestId('yol-play')).toBeEnabled()
    const answer = page.getByTestId(`yol-ask-${tune[3].p === HOME ? 0 : 1}`)
    if (await answer.isVisible()) await answer.click()
  },
  async pad(page) {
    const target = page.getByTestId('yol-target').locator('[data-degree]')
    const degrees = await target.evaluateAll((all) => all.map((one) => one.dataset.degree!))
    await playPads(page, degrees)
  },
  async echo(page) {
    const game = page.getByTestId('yol-echo')
    await page.getByTestId('yol-echo-replay').click()
    for (const round of ['1', '2', '3']) {
      await expect(game).toHaveAttribute('data-round', round)
      await expect(game).toHaveAttribute('data-phase', 'play', { timeout: 10_000 })
      await playPads(page, (await game.getAttribute('data-seq'))!.split(','))
    }
  },
  async spot(page) {
    const tunes = await hear(page, 8, () => page.getByTestId('yol-spot-play').click())
    const changed = tunes.slice(0, 4).findIndex(({ p }, index) => p !== tunes[index + 4].p)
    await expect(page.getByTestId('yol-spot-play')).toBeEnabled({ timeout: 10_000 })
    await page.getByTestId(`yol-spot-b-${changed}`).click()
  },
  async grid(page) {
    for (const [step, row] of [2, 1, 0, 2].entries())
      await page.mouse.click(...(await cellOnBoard(page, row, step * 2, 8)))
    await page.getByRole('button', { name: 'Benimkini çal' }).click()
  },
  async home_game(page) {
    for (const button of ['game-play', 'game-new', 'game-new']) {
      const tune = await hear(page, 4, () => page.getByTestId(button).click())
      await page.getByTestId(tune[3].p % 12 === 0 ? 'game-home' : 'game-away').click()
      await expect(bubble(page)).toHaveText('Harika!')
      await page.waitForTimeout(700)
    }
  },
}

test('a child walks the first week alone, from the welcome to the second week', async ({
  page,
}) => {
  test.setTimeout(90_000)
  await listen(page)
  await page.goto('/?splash=1')
  await page.getByTestId('welcome-student').dblclick() // the second touch skips Zunu's greeting
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Ev sesi')
  await page.getByTestId('yol-start').click()

  for (let step = 1; step <= 13; step++) {
    if (step === 6) await page.reload()
    await expect(page.getByTestId('yol-step-no')).toHaveText(`Adım ${step} / 13`)
    await expect(page.locator('.g-pegs .is-done')).toHaveCount(step - 1)
    const kind = (await player(page).getAttribute('data-kind'))!
    const pass = ways[kind] ?? (() => page.getByTestId('yol-step-done').click())
    await test.step(`${step}: ${kind}`, () => pass(page))
    await expect(next(page)).toHaveAttribute('aria-disabled', 'false', { timeout: 10_000 })
    await next(page).click()
  }
  await playPads(page, [1, 3, 5, 1])
  await page.getByRole('button', { name: 'Bitti' }).click()
  await expect(page.getByText('Şimdi ben çalıyorum. Dinle!')).toBeVisible()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('1. hafta tamam!', {
    timeout: 15_000,
  })
  await expect(page.getByRole('status')).toContainText('Bir yıldız kazandın!')

  await page.getByRole('link', { name: 'Ödevi şimdi yap' }).click()
  await page.getByTestId('yol-start').click()
  await playPads(page, [5, 3])
  await page.reload()
  await playPads(page, [5, 3, 5, 3, 1])
  await next(page).click()
  await expect(page.getByRole('status')).toContainText('Ödev için bir yıldız daha!')

  await page.getByRole('link', { name: 'Yola dön' }).click()
  await expect(page.getByLabel('2 yıldız')).toBeVisible()
  await page.getByRole('link', { name: 'Devam et: 2. hafta' }).click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Uzun, kısa, sus')
})

test.describe('in English, on a small phone with calm motion', () => {
  test.use({ locale: 'en-US', viewport: { width: 360, height: 640 }, reducedMotion: 'reduce' })

  test('keys alone lead through a lesson, and nobody reads in Turkish', async ({ page }) => {
    const narrations: string[] = []
    page.on('request', (request) => {
      if (request.url().endsWith('.mp3')) narrations.push(request.url())
    })
    await page.goto('/#yol')
    await page.getByRole('link', { name: 'Continue: week 1' }).press('Enter')
    await page.getByTestId('yol-start').press('Enter')
    await expect(page.getByTestId('yol-step-no')).toBeFocused()
    await page.getByTestId('yol-play').press('Enter')

    // Once the tune was heard, the player moves on by itself.
    await expect(page.getByText('Step 2 of 13')).toBeFocused({ timeout: 15_000 })
    for (const row of '32321') await page.keyboard.press(row)
    await expect(page.getByText('Step 3 of 13')).toBeFocused({ timeout: 15_000 })
    expect(narrations).toEqual([])
  })
})

test.describe('on a phone held sideways', () => {
  test.use({ viewport: { width: 700, height: 360 } })

  test('nothing lies over the pegs of a long lesson, nor over the way back', async ({ page }) => {
    await page.addInitScript(() => localStorage.setItem('ravelo.yol.test', '1'))
    await page.goto('/#yol/hafta-03?adim=14')
    await expect(page.getByTestId('yol-step-no')).toHaveText('Adım 14 / 14')
    const pegs = await page.locator('.player-foot .g-pegs').boundingBox()
    const way = await next(page).boundingBox()
    expect(way!.x).toBeGreaterThan(pegs!.x + pegs!.width)

    await page.setViewportSize({ width: 915, height: 412 })
    await page.getByRole('link', { name: 'Yola dön' }).click({ timeout: 3000 })
    await expect(page).toHaveURL(/#yol$/)
  })
})

test('a low screen shows the celebration from its top', async ({ page }) => {
  await page.setViewportSize({ width: 1024, height: 600 })
  const progress = { v: 1, completed: [1, 2, 3, 4], unlockAll: true }
  await page.addInitScript(
    (all) => localStorage.setItem('ravelo.yol.v1', all),
    JSON.stringify(progress),
  )
  await page.goto('/#yol/hafta-05?adim=99')
  await page.getByRole('button', { name: 'Bu adımı atla' }).click()
  await page.getByRole('button', { name: 'Atla' }).click()
  await expect(page.getByText('5. hafta tamam!')).toBeInViewport({ ratio: 1 })
})
