import { expect, type Page, test } from '@playwright/test'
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
  const rhythm = question.map(({ at }) => expect.closeTo(at, 3))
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
