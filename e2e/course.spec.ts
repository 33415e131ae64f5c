import { expect, type Page, test } from '@playwright/test'
import { homeworkStep, stepsWithoutHomework, WEEK_COUNT } from '@tuvo/lessons'
import { Child } from './child'
import { readWeek, winStep } from './ways'
import { padsOf } from './ways/way'

// In English there is no narration, which wouldn't keep to the clock of the test.
test.use({ locale: 'en-US', hasTouch: true })

/**
 * What a game shows, without what always differs: little worlds turn as they appear, Zunu never
 * stands still, and a stage waits for the next concert.
 */
function lookOf(page: Page): Promise<string[] | undefined> {
  return page.evaluate(() => {
    const game = document.querySelector('.game:not(.game--stage)')?.cloneNode(true) as
      | Element
      | undefined
    for (const moving of game?.querySelectorAll('.dn-ground, .dn-sprite') ?? [])
      moving.removeAttribute('style')
    return game?.outerHTML.split('<')
  })
}

/** Back to the first step and on to the last: each game is as it was left, and plays nothing by itself. */
async function lookBack(child: Child, left: (string[] | undefined)[]): Promise<void> {
  const { page } = child
  const countTones = () => page.evaluate(() => window.ears.tones.length)
  const go = async (way: string, step: number) => {
    await page.locator(way).press('Enter')
    await child.wait(1000)
    expect(await lookOf(page), `step ${step + 1}`).toEqual(left[step])
  }
  const last = left.length - 1
  const tones = await countTones()
  for (let step = last - 1; step >= 0; step--) await go('.player-back', step)
  for (let step = 1; step <= last; step++) await go('.player-next', step)
  expect(await countTones()).toBe(tones)
}

/** From the cover through all steps, a tune of the child's own and the homework. */
async function winWeek(page: Page, week: number, touches: 1 | 2): Promise<void> {
  const pack = readWeek(week)
  const completed = Array.from({ length: week - 1 }, (_, before) => before + 1)
  await page.addInitScript(
    (progress) => localStorage.setItem('ravelo.yol.v1', progress),
    JSON.stringify({ v: 1, completed, unlockAll: false }),
  )
  const child = await Child.at(page, touches)
  await page.goto(`/#yol/hafta-${String(week).padStart(2, '0')}`)
  await child.touch('yol-start')
  const left: (string[] | undefined)[] = []
  for (const [index, step] of stepsWithoutHomework(pack).entries()) {
    const kind = step.kind === 'task' ? (step.game?.kind ?? step.tool) : step.kind
    await test.step(`${index + 1}: ${kind}`, async () => {
      await child.untilShown(page.getByText(`Step ${index + 1} of`))
      await winStep(child, step, pack)
      left.push(await lookOf(page))
    })
  }
  // Whoever doesn't look back is led on to the tune.
  if (touches === 2) {
    await test.step('back to what was won', () => lookBack(child, left))
    await child.touch('yol-next')
  }
  await child.touch(...padsOf([1, 3, 5, 1]), page.getByRole('button', { name: 'Done' }))
  await test.step('homework', async () => {
    await child.touch(page.getByRole('link', { name: 'Do homework now' }), 'yol-start')
    await winStep(child, homeworkStep(pack)!, pack)
    await child.touch('yol-next')
    await child.untilShown(page.getByText(`Week ${week} homework done!`))
  })
}

for (let week = 1; week <= WEEK_COUNT; week++)
  test(`a child that touches everything twice wins all of week ${week}`, ({ page }) =>
    winWeek(page, week, 2))

test.describe('on a phone where nothing may move', () => {
  test.use({ reducedMotion: 'reduce', viewport: { width: 390, height: 844 } })

  // Weeks with games in which stones fall or lines run, if they may move.
  for (const week of [2, 12, 15, 16])
    test(`a child that answers the lights wins all of week ${week}`, ({ page }) =>
      winWeek(page, week, 1))
})
