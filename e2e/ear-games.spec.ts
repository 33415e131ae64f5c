import { expect, type Page, test } from '@playwright/test'
import { cellOnBoard } from './board'
import { hear, listen } from './ears'

const C = 60

/** Plays a tune of the home game and says, by ear alone, whether it came home. */
async function hearHome(page: Page, button: string): Promise<boolean> {
  const tune = await hear(page, 4, () => page.getByTestId(button).click())
  return tune[3].p % 12 === C % 12
}

const answerTo = (isHome: boolean) => (isHome ? 'game-home' : 'game-away')

test('the home game is won by ear', async ({ page }) => {
  await listen(page)
  await page.goto('/#oyun/5')
  const score = page.getByTestId('game-score')
  const feedback = page.getByTestId('game-feedback')
  const scored = async (correct: number, total: number) => {
    await expect(score).toHaveAttribute('data-correct', `${correct}`)
    await expect(score).toHaveAttribute('data-total', `${total}`)
  }

  await page.getByTestId('game-home').click()
  await expect(feedback).toHaveText('Önce “Ezgiyi çal”a bas.')
  await scored(0, 0)

  const wasHome = await hearHome(page, 'game-play')
  expect(await hearHome(page, 'game-play')).toBe(wasHome)
  await page.getByTestId(answerTo(!wasHome)).click()
  await expect(feedback).toContainText(`Doğru yanıt: ${wasHome ? 'Evde' : 'Yolda'}.`)
  await scored(0, 1)
  await expect(page.getByTestId('game-home')).toBeDisabled()

  const heard = new Set<boolean>()
  for (let round = 1; round <= 8; round++) {
    const isHome = await hearHome(page, 'game-new')
    heard.add(isHome)
    await page.getByTestId(answerTo(isHome)).click()
    await expect(feedback).toContainText('Doğru!')
    await scored(round, round + 1)
  }
  expect(heard.size).toBe(2)
})

test('Zunu answers a tune in its rhythm until the child likes it', async ({ page }) => {
  await listen(page)
  await page.goto('/#duet')
  await page.getByRole('link', { name: "Besteyle'ye git" }).click()
  await page.getByRole('button', { name: 'Kaydet' }).click()
  await expect(page.getByText('Kaydedildi: İlk parçam')).toBeVisible()
  await page.goto('/#duet')
  await page.getByRole('button', { name: 'İlk parçam' }).click()

  const question = await hear(page, 6, () => page.getByTestId('duet-play-A').click())
  const answer = () => hear(page, 6, () => page.getByTestId('duet-play-B').click())
  const first = await answer()
  await page.getByTestId('duet-retry').click()
  const second = await answer()
  const rhythm = question.map(({ at }) => expect.closeTo(at, 2))
  for (const tune of [first, second]) {
    expect(tune.map(({ at }) => at)).toEqual(rhythm)
    expect(tune[5].p).toBe(C)
  }
  expect(first.map(({ p }) => p)).not.toEqual(second.map(({ p }) => p))

  await page.getByTestId('duet-merge').click()
  await expect(page.getByText('Kaydedildi: İlk parçam + Zunu')).toBeVisible()
  await page.getByTestId('duet-open').click()
  await expect(page).toHaveURL(/#editor$/)
  await expect(page.getByRole('textbox', { name: 'Parça adı' })).toHaveValue('İlk parçam + Zunu')
})

for (const game of ['dikte', 'oyun'])
  test(`the header of #${game} leaves the way back to the lesson free`, async ({ page }) => {
    await page.goto(`/#${game}?ders=6&adim=11`)
    const wayBack = await page.getByTestId('yol-return-chip').boundingBox()
    const header = await page.getByRole('navigation').boundingBox()
    expect(header!.y).toBeGreaterThanOrEqual(wayBack!.y + wayBack!.height)
  })

/** The lesson answers with a short sound of its own, a moment later. */
const hearVerdict = (page: Page) => page.waitForTimeout(700)

test('a lesson step is won with three tunes in a row', async ({ page }) => {
  await listen(page)
  await page.goto('/#yol/hafta-01?adim=13')
  const bubble = page.getByTestId('yol-bubble')
  const next = page.getByTestId('yol-next')
  const answers = [true, false, true, true, true]
  for (const [index, isRight] of answers.entries()) {
    const isHome = await hearHome(page, index === 0 ? 'game-play' : 'game-new')
    await expect(next).toHaveAttribute('aria-disabled', 'true')
    await page.getByTestId(answerTo(isHome === isRight)).click()
    await expect(bubble).toContainText(isRight ? 'Harika!' : 'Yeni ezgi')
    await hearVerdict(page)
  }
  await expect(next).toHaveAttribute('aria-disabled', 'false')
  await next.click()
  // The child may close the lesson with a tune of its own.
  await page.getByRole('button', { name: 'Atla' }).click()
  await expect(page.getByTestId('yol-celebration')).toBeVisible()
})

test('a lesson step is won with two good dictations', async ({ page }) => {
  await listen(page)
  await page.addInitScript(() =>
    localStorage.setItem('ravelo.yol.v1', '{"v":1,"completed":[1,2,3,4,5],"unlockAll":false}'),
  )
  await page.goto('/#yol/hafta-06?adim=11')
  const bubble = page.getByTestId('yol-bubble')
  const next = page.getByTestId('yol-next')
  for (const isWritten of [true, false, true]) {
    await expect(next).toHaveAttribute('aria-disabled', 'true')
    const notes = await hear(page, 4, () => page.getByTestId('dictation-start').click())
    for (const { p, at } of isWritten ? notes : []) {
      const row = [67, 65, 64, 62, 60].indexOf(p)
      await page.mouse.click(...(await cellOnBoard(page, row, Math.round(at / 0.1875), 16)))
    }
    await page.getByTestId('dictation-check').click()
    await expect(bubble).toHaveText(isWritten ? 'Harika!' : 'Tekrar dene!')
    await hearVerdict(page)
  }
  await expect(next).toHaveAttribute('aria-disabled', 'false')
})
