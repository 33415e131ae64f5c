import { expect, type Page, test } from '@playwright/test'
import { cellOnBoard } from './board'
import { hear, listen } from './ears'

const STEPS = 16
/** Sixteen steps in four beats of three quarters of a second. */
const STEP_SEC = 0.75 / 4
/** The pitches of the board's rows from the top. */
const ROWS = [67, 65, 64, 62, 60]

interface Stone {
  p: number
  step: number
  len?: number
}

async function write(page: Page, stones: Stone[]) {
  for (const { p, step, len = 1 } of stones) {
    const row = ROWS.indexOf(p)
    await page.mouse.move(...(await cellOnBoard(page, row, step, STEPS)))
    await page.mouse.down()
    if (len > 1)
      await page.mouse.move(...(await cellOnBoard(page, row, step + len - 1, STEPS)), { steps: 9 })
    await page.mouse.up()
  }
}

/** Hears a question and answers where on the board its notes belong. */
async function hearStones(page: Page, count: number, button: string): Promise<Stone[]> {
  const notes = await hear(page, count, () => page.getByTestId(button).click())
  return notes.map(({ p, at }) => ({ p, step: Math.round(at / STEP_SEC) }))
}

async function check(page: Page, percent: string) {
  await page.getByTestId('dictation-check').click()
  await expect(page.getByTestId('dictation-percent')).toHaveText(percent)
}

test('dictations are written by ear, and grow with the child', async ({ page }) => {
  test.slow()
  await listen(page)
  await page.goto('/#dikte/3')
  await expect(page.getByTestId('dictation-listen')).toBeDisabled()

  // One stone too high, one too many, one forgotten.
  const first = await hearStones(page, 4, 'dictation-start')
  expect(await hearStones(page, 4, 'dictation-listen')).toEqual(first)
  const [, second, third, last] = first
  await write(page, [second, { ...third, p: third.p === 67 ? 65 : 67 }, last])
  await check(page, '%38')
  const board = page.getByRole('grid')
  await expect(board.getByRole('img', { name: 'doğru' })).toHaveCount(2)
  await expect(board.getByRole('img', { name: 'yanlış' })).toHaveCount(1)
  await expect(board.getByRole('gridcell', { name: 'kaçan taş' })).toHaveCount(2)
  await expect(page.getByTestId('dictation-check')).toBeDisabled()

  for (let good = 0; good < 2; good++) {
    await write(page, await hearStones(page, 4, 'dictation-start'))
    await check(page, '%100')
  }
  await expect(page.getByText('Merdiven 1')).toBeVisible()

  // On the next rung the stones must be as long as the notes, also after a new start.
  await page.reload()
  await expect(page.getByText('Merdiven 1')).toBeVisible()
  await write(page, await hearStones(page, 4, 'dictation-start'))
  await check(page, '%0')
  const long = await hearStones(page, 4, 'dictation-start')
  await write(
    page,
    long.map((stone) => ({ ...stone, len: 4 })),
  )
  await check(page, '%100')
})

test("the child's own piece comes back, however a dictation is left", async ({ page }) => {
  const stones = page.getByRole('grid').getByRole('gridcell')
  await page.goto('/#editor')
  await expect(stones).toHaveCount(6)
  await page.mouse.click(...(await cellOnBoard(page, 0, 0, 8)))
  await expect(stones).toHaveCount(7)

  await page.goto('/#dikte')
  await page.getByTestId('dictation-start').click()
  await write(page, [{ p: 60, step: 0 }])
  await page.getByTestId('dictation-finish').click()
  await page.getByTestId('dictation-start').click()
  await write(page, [{ p: 60, step: 0 }])
  await page.getByTestId('nav-menu').click()
  await page.goto('/#editor')
  await expect(stones).toHaveCount(7)
  await page.getByRole('button', { name: 'Geri al' }).click()
  await expect(stones).toHaveCount(6)
})

test('a teacher gives a set to a child, who brings back a result', async ({ page, browser }) => {
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click()
  const says = (message: string) => expect(page.getByText(message)).toBeVisible()
  await page.goto('/#dikte')
  await page.getByText('Öğretmen: dikte seti hazırla').click()
  await press('Soru yaz')
  await press('Soru olarak ekle')
  await says('Grid boş; önce soruyu yazın.')
  const questions = [
    [
      { p: 64, step: 0 },
      { p: 60, step: 8 },
    ],
    [
      { p: 67, step: 0 },
      { p: 62, step: 4 },
      { p: 60, step: 12 },
    ],
  ]
  for (const [index, question] of questions.entries()) {
    await page.getByRole('grid').scrollIntoViewIfNeeded()
    await write(page, question)
    await press('Soru olarak ekle')
    await says(`Soru ${index + 1} eklendi.`)
  }
  await page.getByLabel('Set adı:').fill('Pazartesi')
  await press('Set kodunu oluştur')
  const code = await page.getByRole('textbox', { name: 'Set kodu', exact: true }).inputValue()
  await press('Setlerime kaydet')
  await says('Set kaydedildi (2 soru).')

  const child = await (await browser.newContext({ locale: 'tr-TR' })).newPage()
  await listen(child)
  await child.goto('/#dikte')
  await child.getByText('Öğretmenin setini aç').click()
  const field = child.getByLabel('Öğretmenin set kodu')
  const start = () => child.getByRole('button', { name: 'Seti başlat' }).click()
  await field.fill(code.slice(0, -9))
  await start()
  await expect(child.getByText('Kod okunamadı.')).toBeVisible()
  await child.waitForTimeout(500) // sooner, it would be the second half of a double tap
  await field.fill(` ${code.slice(0, 30)}\n${code.slice(30)}\n`)
  const heard = await hear(child, 2, start)
  await write(
    child,
    heard.map(({ p, at }) => ({ p, step: Math.round(at / STEP_SEC) })),
  )
  await check(child, '%100')
  const [, ...rest] = await hearStones(child, 3, 'dictation-next')
  await write(child, rest)
  await check(child, '%67')
  await child.getByRole('button', { name: 'Sonuçları göster' }).click()
  await expect(child.getByText('Set bitti. Sonuçlar: S1 %100 · S2 %67.')).toBeVisible()
})
