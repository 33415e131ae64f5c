/*
 * Drives a path of weekly lessons in a real browser and checks what a learner sees, hears and can
 * reach. The long first test plays week 1 from its data: `readWeek` supplies the steps, `winStep`
 * solves each one, and `Child` does the touching and waiting. The other tests jump straight to a
 * week and step through the address. They set up the screen size and stored progress before
 * `goto`, because the page has to find both when it loads. Each test gets a fresh page, so no
 * progress leaks between them.
 */
import { expect, type Page, test } from '@playwright/test'
import { Child } from './child'
import { readWeek, winStep } from './ways'
import { padsOf } from './ways/way'

const player = (page: Page) => page.getByTestId('yol-player')
const next = (page: Page) => page.getByTestId('yol-next')

test('a child walks the first week alone, from the welcome to the second week', async ({
  page,
}) => {
  const child = await Child.at(page)
  const pack = readWeek(1)
  const heading = page.getByRole('heading', { level: 1 })
  // Scoped to `main`, so that a status elsewhere on the page cannot satisfy the star checks below.
  const status = page.getByRole('main').getByRole('status')
  await page.goto('/?splash=1')
  await child.touch('welcome-student', 'welcome-student') // the second touch skips Zunu's greeting
  await child.untilShown(heading.getByText('Ev sesi'))
  await child.touch('yol-start')

  // Steps count from 1 on the screen but from 0 in the pack: step 6 is `pack.steps[5]`.
  for (let step = 1; step <= 13; step++) {
    // A reload in mid-lesson has to come back to the same step: the lines below then expect step 6
    // with five pegs done.
    if (step === 6) await page.reload()
    await child.untilShown(page.getByText(`Adım ${step} / 13`))
    await expect(page.locator('.g-pegs .is-done')).toHaveCount(step - 1)
    // Read once, without retrying, so it must follow the wait for the step's number. The kind
    // merely names the step in the report.
    const kind = await player(page).getAttribute('data-kind')
    await test.step(`${step}: ${kind}`, () => winStep(child, pack.steps[step - 1], pack))
    await child.touch('yol-next')
  }
  await child.touch(...padsOf([1, 3, 5, 1]), page.getByRole('button', { name: 'Bitti' }))
  await child.untilShown(page.getByText('Şimdi ben çalıyorum. Dinle!'))
  await child.untilShown(heading.getByText('1. hafta tamam!'))
  await child.untilShown(status.getByText('Bir yıldız kazandın!'))

  await child.touch(page.getByRole('link', { name: 'Ödevi şimdi yap' }), 'yol-start')
  // Two of the five notes, then a reload. Afterwards the row is played again from its first note,
  // without touching `yol-start` a second time.
  await child.touch(...padsOf([5, 3]))
  await page.reload()
  await child.touch(...padsOf([5, 3, 5, 3, 1]), 'yol-next')
  await child.untilShown(status.getByText('Ödev için bir yıldız daha!'))

  await child.touch(page.getByRole('link', { name: 'Yola dön' }))
  // One star came from the week and one from the homework, so the count also shows that both
  // outlived the reload and the change of page.
  await child.untilShown(page.getByLabel('2 yıldız'))
  await child.touch(page.getByRole('link', { name: 'Devam et: 2. hafta' }))
  await child.untilShown(heading.getByText('Uzun, kısa, sus'))
})

test.describe('in English, on a small phone with calm motion', () => {
  test.use({ locale: 'en-US', viewport: { width: 360, height: 640 }, reducedMotion: 'reduce' })

  test('keys alone lead through a lesson, and nobody reads in Turkish', async ({ page }) => {
    const narrations: string[] = []
    // Listening starts before `goto`, so that a narration requested during loading is counted too.
    page.on('request', (request) => {
      if (request.url().endsWith('.mp3')) narrations.push(request.url())
    })
    await page.goto('/#yol')
    await page.getByRole('link', { name: 'Continue: week 1' }).press('Enter')
    await page.getByTestId('yol-start').press('Enter')
    // Focus has to move along with the lesson. Were it left on a button that has gone, the
    // keyboard would have no place to go on from.
    await expect(page.getByTestId('yol-step-no')).toBeFocused()
    await page.getByTestId('yol-play').press('Enter')

    // Once the tune was heard, the player moves on by itself.
    await expect(page.getByText('Step 2 of 13')).toBeFocused()
    // A string is walked character by character, so this presses the keys 3, 2, 3, 2 and 1 on
    // whatever has the focus.
    for (const row of '32321') await page.keyboard.press(row)
    await expect(page.getByText('Step 3 of 13')).toBeFocused()
    // Checked last, so that it covers the whole walk.
    expect(narrations).toEqual([])
  })
})

test.describe('on a phone held sideways', () => {
  test.use({ viewport: { width: 700, height: 360 } })

  test('nothing lies over the pegs of a long lesson, nor over the way back', async ({ page }) => {
    // An init script runs before the page's own scripts, so the entry is already there when they
    // first read the storage.
    await page.addInitScript(() => localStorage.setItem('ravelo.yol.test', '1'))
    await page.goto('/#yol/hafta-03?adim=14')
    await expect(page.getByTestId('yol-step-no')).toHaveText('Adım 14 / 14')
    const pegs = await page.locator('.player-foot .g-pegs').boundingBox()
    const way = await next(page).boundingBox()
    // The button must begin to the right of where the pegs end: with pegs from 20 to 520, its left
    // edge has to lie beyond 520.
    expect(way!.x).toBeGreaterThan(pegs!.x + pegs!.width)

    await page.setViewportSize({ width: 915, height: 412 })
    // The click is itself a check: Playwright waits for the link to receive the pointer, and times
    // out if something else lies over it.
    await page.getByRole('link', { name: 'Yola dön' }).click()
    // The `$` matters: the lesson's own address also contains `#yol`, but goes on after it.
    await expect(page).toHaveURL(/#yol$/)
  })
})

test('on a phone held sideways the model, the board, the staff and the buttons are all in sight', async ({
  page,
}) => {
  const progress = { v: 1, completed: [], unlockAll: true }
  // The function is sent to the page as text and cannot see `progress`, so the JSON travels as an
  // argument.
  await page.addInitScript(
    (all) => localStorage.setItem('ravelo.yol.v1', all),
    JSON.stringify(progress),
  )
  await page.goto('/#yol/hafta-15?adim=6')
  for (const [width, height] of [
    [667, 375],
    [844, 390],
  ]) {
    // Resized without a reload, so the layout has to adapt while the lesson is open.
    await page.setViewportSize({ width, height })
    for (const row of ['Do', 'Sol'])
      await expect(page.locator('.board-name', { hasText: row }).last()).toBeInViewport()
    // The ratio stops just short of 1, so that a fraction of a pixel lost to rounding does not
    // fail the test.
    for (const toy of ['Önce dinle', 'Benimkini çal', 'Parçalarıma kaydet'])
      await expect(page.getByRole('button', { name: toy })).toBeInViewport({ ratio: 0.99 })
    await expect(page.locator('.staff-frame svg')).toBeInViewport({ ratio: 0.5 })
    const model = await page.locator('.model-row > .strip').boundingBox()
    const staff = await page.locator('.staff-card').boundingBox()
    // The model's lower edge may touch the staff's upper edge but not pass it.
    expect(model!.y + model!.height).toBeLessThanOrEqual(staff!.y)
  }
})

test('a phone with large text keeps the buttons of a game in sight', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 })
  // Playwright has no setting for the browser's font size, so this speaks the DevTools protocol,
  // which ties the test to Chromium.
  const browser = await page.context().newCDPSession(page)
  await browser.send('Page.setFontSizes', { fontSizes: { standard: 28 } })
  const progress = { v: 1, completed: [1], unlockAll: false }
  await page.addInitScript(
    (all) => localStorage.setItem('ravelo.yol.v1', all),
    JSON.stringify(progress),
  )
  await page.goto('/#yol/hafta-02?adim=5')
  await expect(page.getByRole('button', { name: 'Başla' })).toBeInViewport({ ratio: 0.99 })
})

test('a low screen shows the celebration from its top', async ({ page }) => {
  await page.setViewportSize({ width: 1024, height: 600 })
  const progress = { v: 1, completed: [1, 2, 3, 4], unlockAll: true }
  await page.addInitScript(
    (all) => localStorage.setItem('ravelo.yol.v1', all),
    JSON.stringify(progress),
  )
  // The test counts on a number past the end opening the last step, since skipping a single step
  // finishes the week.
  await page.goto('/#yol/hafta-05?adim=99')
  await page.getByRole('button', { name: 'Bu adımı atla' }).click()
  await page.getByRole('button', { name: 'Atla' }).click()
  await expect(page.getByText('5. hafta tamam!')).toBeInViewport({ ratio: 1 })
})

test('whoever taps twice to begin comes into the lesson, however slowly it loads', async ({
  page,
}) => {
  // Holding the lesson's code back for half a second makes the second tap land while it is still
  // loading.
  await page.route(/lessonScreens/, async (route) => {
    await page.waitForTimeout(500)
    await route.continue()
  })
  // Here the way back appears where the lesson began.
  await page.setViewportSize({ width: 844, height: 390 })
  await page.goto('/#yol/hafta-01')
  // Both clicks hit the same point. If the second one reached the way back, the lesson would be
  // left at once and the step number would not stay.
  await page.getByTestId('yol-start').dblclick()
  await expect(page.getByTestId('yol-step-no')).toBeVisible()
})

test('a finger that comes down beside the stones selects no text', async ({ page }) => {
  await page.goto('/#yol/hafta-01?adim=1')
  // A double click on text normally selects a word, which makes it the strictest check here.
  await page.getByTestId('yol-bubble').dblclick()
  expect(await page.evaluate(() => String(getSelection()))).toBe('')
})

test('whoever leaves as soon as the next step is there comes where the link leads', async ({
  page,
}) => {
  await page.goto('/#yol/hafta-01?adim=1')
  await page.getByRole('button', { name: 'Ezgiyi çal' }).click()
  // The observer sits inside the page because its callback runs right after the number changes,
  // sooner than a command from the test could arrive. The player's own move to the next step must
  // then not undo the change of address.
  await page.evaluate(() => {
    const number = document.querySelector('[data-testid=yol-step-no]')!
    new MutationObserver(() => {
      location.hash = '#menu'
    }).observe(number, { characterData: true, childList: true, subtree: true })
  })
  await expect(page.getByTestId('menu-page')).toBeVisible()
})
