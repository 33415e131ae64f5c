import { expect, type Locator, type Page, test } from '@playwright/test'
import { cellOnBoard } from './board'

const names = (stones: Locator) =>
  stones.evaluateAll((each) => each.map((stone) => stone.getAttribute('aria-label')))

class Editor {
  readonly page: Page
  readonly grid: Locator
  readonly stones: Locator

  constructor(page: Page) {
    this.page = page
    this.grid = page.getByRole('grid')
    this.stones = this.grid.getByRole('gridcell')
  }

  async open() {
    await this.page.goto('/#editor')
    await expect(this.grid).toBeVisible()
  }

  button(name: string | RegExp) {
    return this.page.getByRole('button', { name, exact: typeof name === 'string' })
  }

  cell(row: number, step: number, steps: number) {
    return cellOnBoard(this.page, row, step, steps)
  }
}

test('a child composes, and finds everything again', async ({ page }) => {
  const editor = new Editor(page)
  await editor.open()
  await editor.button('Temizle').click()

  // Place, pull longer, undo.
  await page.mouse.move(...(await editor.cell(4, 0, 8)))
  await page.mouse.down()
  await page.mouse.move(...(await editor.cell(4, 2, 8)), { steps: 8 })
  await page.mouse.up()
  await expect(editor.stones).toHaveAccessibleName('Do, 1. derece, 1. adım, 3 adım')
  await page.keyboard.press('Control+z')
  await expect(editor.stones).toHaveAccessibleName('Do, 1. derece, 1. adım, 2 adım')

  // Another level, scale and cycle.
  await editor.button(/Ravelo$/).click()
  await page.getByLabel('Dizi:').selectOption('minor')
  await page.getByLabel('Döngü:').selectOption({ label: '16 adım · 4/4' })
  await expect(editor.grid.getByRole('row')).toHaveCount(8)
  await expect(editor.stones).toHaveAccessibleName('La, 1. derece, 1. adım, 2 adım')

  // Play along while the section goes round, and see the stones appear.
  await page.getByLabel("Çalarken pad'le yaz").check()
  await editor.button('Çal').click()
  await page.keyboard.press('d')
  await page.keyboard.press('g')
  await editor.button('Durdur').click()
  await expect(editor.stones).toHaveCount(3)

  // A second section; the piece plays to its end by itself.
  await editor.button('+ Bölüm').click()
  await page.mouse.click(...(await editor.cell(0, 0, 16)))
  await page.getByLabel(/^Tempo/).fill('180')
  await editor.button('Parçayı çal').click()
  await expect(page.locator('.order-chip.is-playing')).toHaveText('A')
  await expect(page.locator('.order-chip.is-playing')).toHaveText('B')
  await expect(editor.button('Parçayı çal')).toBeVisible()

  await page.getByLabel('Parça adı').fill('Eve dönüş')
  await editor.button('Kaydet').click()
  await expect(page.getByText('Kaydedildi: Eve dönüş')).toBeVisible()
  await editor.button('A').first().click()
  const tune = await names(editor.stones)

  await page.reload()
  await expect(page.getByLabel('Parça adı')).toHaveValue('Eve dönüş')
  expect(await names(editor.stones)).toEqual(tune)
  expect(tune).toHaveLength(3)
  await expect(page.getByLabel('Dizi:')).toHaveValue('minor')
  await expect(page.getByLabel(/^Tempo/)).toHaveValue('180')
  await expect(page.getByText('Kaydedilmedi')).toBeHidden()
})

test('a second tap deletes only the section that the first one named', async ({ page }) => {
  const editor = new Editor(page)
  await editor.open()
  await editor.button('+ Bölüm').click()
  await editor.button('B bölümünü sil').click()
  await expect(editor.button('Emin misin? Bir daha bas')).toBeVisible()
  await editor.button('A').first().click()
  await editor.button('A bölümünü sil').click()
  await expect(editor.button('+B')).toBeVisible()
  await editor.button('Emin misin? Bir daha bas').click({ delay: 600 })
  await expect(editor.button('+A')).toHaveCount(0)
})

test('a piece leaves as a file of its own', async ({ page }) => {
  await new Editor(page).open()
  await page.getByText('Dışa aktar').click()
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: 'JSON' }).click()
  expect((await download).suggestedFilename()).toBe('İlk-parçam.kiremo.json')
  await expect(page.getByText('İndirildi: İlk-parçam.kiremo.json')).toBeVisible()
  await expect(page.getByRole('button', { name: 'JSON' })).toBeHidden()
})

test('on paper the notes stand alone, also when the page is narrower than the screen', async ({
  page,
}) => {
  const editor = new Editor(page)
  await editor.open()
  await editor.button('Dizek').click()
  await expect(page.getByTestId('staff-host').locator('svg')).toBeVisible()
  const staff = await page.getByTestId('staff-host').elementHandle()
  await page.emulateMedia({ media: 'print' })
  await page.setViewportSize({ width: 718, height: 1000 })
  await expect(page.getByTestId('staff-print-head')).toContainText('İlk parçam')
  await expect(editor.grid).toBeHidden()
  await expect(page.getByText('Kiriş ve bağ otomatiktir.')).toBeHidden()
  // The very same staff: a new one would still be loading while the page is printed.
  expect(await staff?.isVisible()).toBe(true)
})

for (const [width, height] of [
  [1024, 600],
  [960, 528],
])
  test(`a tablet of ${width} × ${height} shows eight rows, play and pads at once`, async ({
    page,
  }) => {
    await page.setViewportSize({ width, height })
    const editor = new Editor(page)
    await editor.open()
    await editor.button('Kontrol çubuğu').click()
    await editor.button(/Köprü$/).click()
    await editor.button('Kontrol çubuğu').click()
    await expect(editor.grid.getByRole('row')).toHaveCount(8)
    const box = async (name: string) => (await page.locator(name).boundingBox())!
    const [board, pads, play] = [
      await box('.board'),
      await box('.pad-tray'),
      await box('.control-play'),
    ]
    expect(play.x).toBeGreaterThan(board.x + board.width)
    expect(pads.y).toBeGreaterThan(board.y + board.height)
    expect(pads.y + pads.height).toBeLessThan(height)
  })

test('a phone held sideways shows the notes whole', async ({ page }) => {
  await page.setViewportSize({ width: 740, height: 310 })
  const editor = new Editor(page)
  await editor.open()
  await editor.button('Dizek').click()
  await expect(page.getByTestId('staff-host').locator('svg')).toBeInViewport({ ratio: 0.99 })
})

test.describe('on a phone', () => {
  test.use({ viewport: { width: 390, height: 844 }, hasTouch: true })

  test('the play button is in reach of the thumb, and the tools take the place of the pads, also after a game', async ({
    page,
  }) => {
    await page.goto('/#yol/hafta-01?adim=9')
    await expect(page.locator('.game')).toBeVisible()
    const editor = new Editor(page)
    await editor.open()
    await editor.button('Çal').tap()
    await expect(editor.button('Durdur')).toBeVisible()
    await expect(page.locator('.board-note.is-lit').first()).toBeVisible()
    await editor.button('Durdur').tap()
    await editor.button('Kontrol çubuğu').tap()
    await expect(page.getByLabel('Dizi:')).toBeVisible()
    await editor.button('Parçayı çal').tap({ trial: true })
    await expect(editor.grid).toBeInViewport({ ratio: 0.9 })
    await editor.button(/Kutu$/).tap()
    await expect(page.getByText('2 taş bu basamakta görünmüyor')).toBeVisible()
    await expect(editor.stones).toHaveCount(4)
  })

  test('a song can get a second section', async ({ page }) => {
    const editor = new Editor(page)
    await editor.open()
    await editor.button('+ Bölüm').tap()
    await expect(editor.button('B')).toHaveAttribute('aria-pressed', 'true')
    await expect(editor.stones).toHaveCount(0)
    await editor.button('A').tap()
    await expect(editor.stones).toHaveCount(6)
  })

  test("a long staff and many pads don't cover the play button", async ({ page }) => {
    const editor = new Editor(page)
    await editor.open()
    await editor.button('Kontrol çubuğu').tap()
    await editor.button(/Köprü$/).tap()
    for (let count = 2; count <= 6; count += 1) await editor.button('+A').tap()
    await editor.button('Kontrol çubuğu').tap()

    await editor.button('Dizek').tap()
    await editor.button('Yazı').tap()
    await expect(page.locator('.rv-staff-section')).toHaveCount(6)
    await editor.button('Çal').tap()
    await editor.button('Pad').tap()
    await editor.button('8 × 8').tap()
    // Sooner it would be the second half of a double tap.
    await page.waitForTimeout(500)
    await editor.button('Durdur').tap()
    await expect(editor.button('Çal')).toBeVisible()
  })
})
