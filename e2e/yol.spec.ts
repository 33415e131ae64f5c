import { expect, type Page, test } from '@playwright/test'
import { listen } from './ears'
import { playPads, ways } from './ways'

const player = (page: Page) => page.getByTestId('yol-player')
const next = (page: Page) => page.getByTestId('yol-next')

test('a child walks the first week alone, from the welcome to the second week', async ({
  page,
}) => {
  test.slow() // thirteen steps in the time that their tunes take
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
    await test.step(`${step}: ${kind}`, () => ways[kind]!(page))
    await expect(next(page)).toHaveAttribute('aria-disabled', 'false')
    await next(page).click()
  }
  await playPads(page, [1, 3, 5, 1])
  await page.getByRole('button', { name: 'Bitti' }).click()
  await expect(page.getByText('Şimdi ben çalıyorum. Dinle!')).toBeVisible()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('1. hafta tamam!')
  await expect(page.getByRole('main').getByRole('status')).toContainText('Bir yıldız kazandın!')

  await page.getByRole('link', { name: 'Ödevi şimdi yap' }).click()
  await page.getByTestId('yol-start').click()
  await playPads(page, [5, 3])
  await page.reload()
  await playPads(page, [5, 3, 5, 3, 1])
  await next(page).click()
  await expect(page.getByRole('main').getByRole('status')).toContainText(
    'Ödev için bir yıldız daha!',
  )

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
    await page.getByRole('link', { name: 'Yola dön' }).click({ timeout: 20_000 })
    await expect(page).toHaveURL(/#yol$/)
  })
})

test('whoever writes on a phone held sideways sees model, board, staff and buttons', async ({
  page,
}) => {
  const progress = { v: 1, completed: [], unlockAll: true }
  await page.addInitScript(
    (all) => localStorage.setItem('ravelo.yol.v1', all),
    JSON.stringify(progress),
  )
  await page.goto('/#yol/hafta-15?adim=6')
  for (const [width, height] of [
    [667, 375],
    [844, 390],
  ]) {
    await page.setViewportSize({ width, height })
    for (const row of ['Do', 'Sol'])
      await expect(page.locator('.board-name', { hasText: row }).last()).toBeInViewport()
    for (const toy of ['Önce dinle', 'Benimkini çal', 'Parçalarıma kaydet'])
      await expect(page.getByRole('button', { name: toy })).toBeInViewport({ ratio: 0.99 })
    await expect(page.locator('.staff-frame svg')).toBeInViewport({ ratio: 0.5 })
    const model = await page.locator('.model-row > .strip').boundingBox()
    const staff = await page.locator('.staff-card').boundingBox()
    expect(model!.y + model!.height).toBeLessThanOrEqual(staff!.y)
  }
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

test('a finger beside the stones selects none of the words', async ({ page }) => {
  await page.goto('/#yol/hafta-01?adim=1')
  await page.getByTestId('yol-bubble').dblclick()
  expect(await page.evaluate(() => String(getSelection()))).toBe('')
})
