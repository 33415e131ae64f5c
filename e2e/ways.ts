import { expect, type Page } from '@playwright/test'
import { cellOnBoard } from './board'
import { hear } from './ears'

const HOME = 60

const bubble = (page: Page) => page.getByTestId('yol-bubble')

export async function playPads(page: Page, degrees: (string | number)[]) {
  for (const degree of degrees) await page.getByTestId(`yol-pad-${degree}`).click()
}

/** How a child passes each kind of step of the first week. */
export const ways: Record<string, (page: Page) => Promise<void>> = {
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
      await expect(game).toHaveAttribute('data-phase', 'play')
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
  async gap(page) {
    await page.getByTestId('yol-gap-hear').click()
    await expect(page.getByTestId('yol-gap-hear')).toHaveAttribute('aria-disabled', 'false')
    await page.getByTestId('yol-gap-cand-1').click()
    await page.getByTestId('yol-gap-hole-0').click()
  },
  async nest(page) {
    const game = page.getByTestId('yol-nest')
    for (const [goal, path] of Object.entries({ steps: [3, 4], visit: [1, 2, 3, 4] })) {
      await expect(game).toHaveAttribute('data-goal', goal)
      for (const stone of path) await page.getByTestId(`yol-nest-stone-${stone}`).click()
    }
  },
  async maze(page) {
    const game = page.getByTestId('yol-maze')
    for (const fork of ['0', '1']) {
      await expect(game).toHaveAttribute('data-fork', fork)
      await page.getByTestId(`yol-maze-go-${await game.getAttribute('data-correct')}`).click()
    }
  },
  async ending(page) {
    for (const [tune, degree] of [1, 3].entries()) {
      await page.getByTestId(`yol-ending-stone-${degree}`).click()
      await page.getByTestId(`yol-ending-slot-${tune}`).click()
      await expect(page.getByTestId('yol-ending')).toHaveAttribute(
        'data-heard',
        tune === 0 ? '10' : '11',
      )
    }
  },
  async draw(page) {
    const { x, y, width, height } = (await page.locator('.band-field').boundingBox())!
    await page.mouse.move(x + width * 0.05, y + height * 0.1)
    await page.mouse.down()
    await page.mouse.move(x + width * 0.95, y + height * 0.9, { steps: 12 })
    await page.mouse.up()
  },
}
